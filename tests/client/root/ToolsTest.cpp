#include "base/core/ZanterBehaviourManager.h"
#include "base/debug/DebugPanel.h"
#include "client/root/ClientTypes.h"
#include "client/root/devtools/menu/ChartLineStrip.h"
#include "client/root/devtools/menu/DebugMenuBase.h"
#include "client/root/devtools/menu/DebugObject.h"
#include "client/root/devtools/panel/DebugVarContainer.h"
#include "client/root/devtools/profiling/TimingStatistics.h"
#include "engine/app/TestApp.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Types.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

using namespace Zanter;
using namespace Tessaryn::Utilities::Debugging;
using testing::ElementsAre, testing::EndsWith, testing::HasSubstr;

namespace {

struct Gauge : Component {
  float m_level = 0;
  Vec3 m_position;
  std::string m_note;

  static void Describe(Schema<Gauge>& schema) {
    schema.Fields<&Gauge::m_level, &Gauge::m_position, &Gauge::m_note>();
    schema.Annotate<&Gauge::m_level>(DebugVarAttribute{2}).Annotate<&Gauge::m_position>(DebugVarAttribute{1});
    schema.Annotate<&Gauge::m_note>(DebugVarAttribute{1});
  }
};

struct DeveloperToolsTest : testing::Test {
  DeveloperToolsTest() {
    AddClientTypes(g_types);
    m_app.GetWorld().AddScene("Stage", std::make_unique<Node>("Stage"));
  }
  TestApp m_app;
};

TEST_F(DeveloperToolsTest, TheLatestValuesOfAWatchedFieldAreListed) {
  ZanterBehaviourManager loop;
  loop.Initialize();
  g_types.Add<Gauge>();
  Gauge& gauge = *m_app.GetWorld().Create("Tank")->Add<Gauge>();
  const DebugVarContainer& container = *m_app.GetWorld().Create("Vars")->Add<DebugVarContainer>();
  const LogCapture log;
  DebugPanel::ToggleLogging();
  EXPECT_THAT(log.Lines(), HasSubstr("cannot debug variable:note, type not supported:String"));

  const auto rowsAfter = [&](float level) {
    gauge.m_level = level;
    m_app.RunFrames(10);
    container.DebugPanelVars();
    std::string rows;
    for (const auto& [name, field] : DebugPanel::s_categories["level(Tank)"].m_parameters) {
      rows += name + field.GetValue().substr(field.GetValue().find(':')) + " ";
    }
    return rows;
  };
  EXPECT_EQ(rowsAfter(0), "");
  EXPECT_EQ(rowsAfter(1.5f), "level_000:>[20](21):1.5000 level_001:[-1](-21):0.0000 ");
  EXPECT_EQ(rowsAfter(1.5f), "level_000:>[20](21):1.5000 level_001:[-1](-21):0.0000 ");
  gauge.m_position = {1, 2, -0.5f};
  EXPECT_EQ(rowsAfter(0), "level_000:[20](-20):1.5000 level_001:>[40](20):0.0000 ");
  EXPECT_THAT(DebugPanel::GetField("position(Tank)", "position_000")->GetValue(), EndsWith(":(1.000, 2.000, -0.500)"));
  DestroyNow(gauge);
  container.DebugPanelVars();
  DebugPanel::ToggleLogging();
  DebugPanel::Clear();
}

class Menu : public DebugMenuBase {
public:
  explicit Menu(World& world) : DebugMenuBase(world), m_world(world) {}

  /// Presses keys and returns the menu's text, in which the selected row has a star. The letters stand for down, up,
  /// previous, next, submit and cancel.
  std::string After(std::string_view keys) {
    for (const char key : keys) {
      m_key = key;
      Update();
    }
    std::string rows;
    for (const auto& label : m_world.Roots().back()->FindAll<Label>(In::Children, With::ActiveOnly)) {
      if (!label->Text().empty())
        rows += (label->Text().starts_with("<b><color") ? "*" : "") + label->PlainText() + "|";
    }
    return rows;
  }

private:
  std::string GetBuildVersion() const override { return ""; }
  InputFunctions GetInputs() override {
    const auto is = [this](char key) { return [this, key] { return m_key == key; }; };
    return {is('d'), is('u'), is('p'), is('n'), is('s'), is('c')};
  }
  void PopulateMenu() override {
    SetCategory("Tools");
    AddToggleCommand(
        "Fly", [this] { return m_flies; }, [this] { m_flies = !m_flies; });
    AddFormatedTextLine("{0:D2} coins", {[this] { return m_coins; }});
    SetCategory("About");
    AddTextLine("Hello");
    SetCategory("tools");
    AddExecuteCommand(
        "Earn", [this] { ++m_coins; }, false, true);
    for (int i = 0; i < 5; ++i) AddSpacer();
    AddExecuteCommand(
        "Reload", [this] { Reload(); }, false, false);
    AddExecuteCommand("Leave", {}, true, false);
  }

  World& m_world;
  char m_key = 0;
  bool m_flies = false;
  int m_coins = 0;
};

TEST_F(DeveloperToolsTest, AMenuHasPagesAndCategories) {
  Menu menu(m_app.GetWorld());
  EXPECT_EQ(menu.After("s"), "");
  menu.Open();
  const std::pair<const char*, const char*> steps[] = {{"", "TOOLS|▲▼|*Fly [False]|00 coins|Earn|"},
                                                       {"sdss", "TOOLS|▲▼|Fly [True]|02 coins|*Earn|"},
                                                       {"d", "TOOLS|▲▼|*Reload|Leave|"},
                                                       {"u", "TOOLS|▲▼|Fly [True]|02 coins|*Earn|"},
                                                       {"ndus", "ABOUT|Hello|"},
                                                       {"nu", "TOOLS|▲▼|Reload|*Leave|"},
                                                       {"us", "TOOLS|▲▼|*Fly [True]|02 coins|Earn|"},
                                                       {"us", ""}};
  for (const auto& [keys, seen] : steps) EXPECT_EQ(menu.After(keys), seen) << keys;
  EXPECT_FALSE(menu.IsOpen());
  menu.Open();
  EXPECT_EQ(menu.After("c"), "");
}

TEST(DebugWatchesTest, AFieldIsWatchedOnceAndOnlyIfItExists) {
  auto watches = DebugController::CreateDebugObject<Gauge>();
  for (const char* name : {"level", "level", "nothing", "position"}) watches.AddWatch(name);
  EXPECT_EQ(watches.FindWatch("position"), 1);
  for (const char* name : {"level", "level"}) watches.RemoveWatch(name);
  EXPECT_EQ(watches.FindWatch("position"), 0);
  EXPECT_EQ(watches.Watches().size(), 1u);
}

TEST(ChartLineStripTest, FollowsTheRingBufferAndRejectsTooFewOrTooManyValues) {
  DebugMenu::Controls::Utils::ChartLineStrip strip(3);
  const float values[] = {10, 0, 0, 0};
  const Rect rect{{0, 0}, {100, 50}};
  strip.SetValues(rect, std::span(values, 3), 1, 0, 10, 2);
  for (const size_t count : {0, 1, 4}) strip.SetValues(rect, std::span(values, count), 0, 0, 10, 2);
  const MeshData& mesh = strip.Mesh.Data();
  EXPECT_THAT(mesh.m_indices, ElementsAre(0, 3, 2, 0, 1, 3, 4, 7, 6, 4, 5, 7));
  EXPECT_LT(Distance(mesh.m_positions[0], {0, 51, 0}) + Distance(mesh.m_positions[3], {50, 49, 0}), 1e-4);
  EXPECT_LT(Distance((mesh.m_positions[6] + mesh.m_positions[7]) / 2, {100, 0, 0}), 1e-4);
}

TEST(TimingStatisticsTest, ALongFrameLeavesASecondEmptyAndTheMatchLengthLimitsTheRecord) {
  InGameTimingStatistics match;
  match.Start(INT32_MAX);
  EXPECT_FALSE(match.isStarted());
  match.Start(3);
  EXPECT_TRUE(std::isnan(match.GameAvg()) && std::isnan(match.STDDev()));
  match.Update(2.5f);  // a second without frames, then one with 60 / 2.5
  EXPECT_FLOAT_EQ(match.GameAvg(), 12);
  EXPECT_FLOAT_EQ(match.STDDev(), 12);
  match.Update(0.5f);  // a second with 60 / 3
  for (int i = 0; i < 600; ++i) match.Update(0.01f);
  EXPECT_FLOAT_EQ(match.GameAvg(), 44.0f / 3);
  EXPECT_NEAR(match.FrameRate(), 100, 0.01);
  EXPECT_EQ(match.Max(), 2.5f);
}

}  // namespace
