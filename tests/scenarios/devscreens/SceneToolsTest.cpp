#include "base/debug/ZanterConsole.h"
#include "client/root/devtools/scene/SceneTools.h"
#include "client/root/devtools/scene/UIChecks.h"
#include "engine/canvas/drawing/Painter.h"
#include "engine/device/Device.h"
#include "engine/physics/Body.h"
#include "engine/render/Camera.h"
#include "tests/common/LogCapture.h"
#include "tests/common/WrittenContent.h"
#include "tests/scenarios/devtools/Desk.h"

using namespace Zanter;

namespace {

struct SceneToolsTest : testing::Test {
  Ref<Node> Make(const std::string& json) { return m_world.Instantiate(m_written.Write<Node>(json)); }

  Client m_client;
  World& m_world = m_client.GetWorld();
  WrittenContent m_written{m_client.GetContent()};
};

TEST_F(SceneToolsTest, AGridCyclesThroughItsTemplatesRowByRow) {
  m_written.Write<Node>(R"({ "tag": "A", "components": [ { "type": "VisualizeMeshNormals" } ] })");
  m_written.Write<Node>(R"({ "tag": "B", "components": [ { "type": "VisualizeMeshNormals" } ] })");
  const Ref<Node> grid = Make(R"({ "position": [10, 0, 0], "rotation": [0, 90, 0], "components": [
      { "type": "ObjectGridSpawner", "ObjectsToSpawn": ["File1", "File2"], "ObjectCountX": 3, "StepDistanceZ": 5 } ] })");
  m_client.RunFrames(2);
  std::string made;
  for (const auto& each : grid->Parent()->FindAll<VisualizeMeshNormals>()) {
    const Node& node = each->GetNode();
    made += Format("{0} {1} {2}, ", node.Tag(), RoundToInt(node.Position().x), RoundToInt(node.Position().z));
    EXPECT_LT(Angle(node.Forward(), Vec3::Right), 0.1f);
  }
  EXPECT_EQ(made, "A 10 0, B 10 -1, A 10 -2, B 15 0, A 15 -1, B 15 -2, ");
}

TEST_F(SceneToolsTest, APadsButtonIsEchoedOnceAndItsAxesWhileTheyAreHalfWay) {
  m_world.Create("Echo")->Add<TestControls>();
  Logs::SetLogLevel(Logs::Cat::CCC, Logs::Level::INFO);
  const LogCapture log;
  Play(m_client, {"PadY down", "PadLeftY 0.9", "PadRightX 0.3", "PadLeft down", "PadY up"});
  const auto times = [&](const std::string& word) {
    int count = 0;
    for (size_t at = 0; (at = log.Lines().find(word, at)) != std::string::npos; ++at) ++count;
    return count;
  };
  EXPECT_EQ(times("YButton"), 1);
  EXPECT_GT(times("LSUp"), times("DPadLeft"));
  EXPECT_GT(times("DPadLeft"), 1);
  EXPECT_EQ(times("RS") + times("LSDown") + times("Trigger"), 0);
}

TEST_F(SceneToolsTest, ALaunchedEffectLastsAsLongAsItsLongestPart) {
  const Ref<Node> skater = m_world.Create("Skater");
  skater->Add<PlaytestAnimationEventHandler>()->LaunchParticleSystem(
      m_written.Write<Node>(R"({ "components": [ { "type": "Particles", "duration": 0.2 } ],
          "children": [ { "components": [ { "type": "Particles", "duration": 0.5 } ] } ] })"));
  m_client.RunFrames(27);
  EXPECT_EQ(skater->Children().size(), 1u);
  m_client.RunFrames(6);
  EXPECT_EQ(skater->Children().size(), 0u);
}

TEST_F(SceneToolsTest, TheFreeCameraFliesWhereItLooks) {
  const Ref<Node> root = Make(R"({ "components": [ { "type": "Body" }, { "type": "MoveCamera", "root": "." } ],
      "children": [ { "name": "eye", "components": [ { "type": "Camera", "order": 1000 } ] } ] })");
  Body& body = *root->Find<Body>();
  body.SetGravity(false);
  ASSERT_EQ(Utils::MainZanterCamera(), root->Find<Camera>(In::Children));
  Play(m_client, {"MouseX 200", "MouseRight down", "MouseX 450", "MouseRight up", "W down", "W up"});
  EXPECT_LT(Angle(root->Forward(), Vec3::Right), 0.1f);
  EXPECT_LT(Angle(body.Velocity(), Vec3::Right), 0.1f);
  EXPECT_GT(body.Velocity().x, 3);
  Play(m_client, {"Tab down", "Tab up"});
  EXPECT_EQ(body.Velocity(), Vec3::Zero);
}

TEST_F(SceneToolsTest, TheFrameRateIsDrawnInStrokes) {
  NOT_IN_RETAIL();
  m_world.GetTime().SetScale(60 / 42.5f);
  ZanterDevConsole::ZanterConsole::Execute("FPS_Digits");
  m_client.RunFrames(70);
  const Picture picture = PaintAll(Canvases::Of(m_world));
  // The centres of the lines that form a digit: top, right side, bottom, left side and the line in the middle. The unit
  // is the width of a digit.
  const Vec2 strokes[] = {{0.5f, 0}, {1, 0.5f}, {1, 1.5f}, {0.5f, 2}, {0, 1.5f}, {0, 0.5f}, {0.5f, 1}};
  std::string lit;
  for (const float digit : {0.0f, 1.3f, 2.6f}) {
    for (const Vec2 stroke : strokes) {
      const int x = int((0.9f + (digit + stroke.x) * 0.02f) * float(picture.m_width));
      const int y = int((0.03f + stroke.y * 0.02f) * float(picture.m_height));
      const auto* pixel = &picture.m_pixels[4 * size_t(y * picture.m_width + x)];
      lit += pixel[0] > 128 && pixel[1] < 50 ? '#' : '.';
    }
    lit += ' ';
  }
  EXPECT_EQ(lit, "######. .##..## ##.##.# ") << "042, in red";
}

Routine WaitHalfASecond() { co_await Seconds(0.5f); }

TEST_F(SceneToolsTest, ARoutineRunsOnItsOwnNodeWhichIsDestroyedAfterIt) {
  bool isComplete = false;
  Tests::CoroutineRunner::ExecuteCoroutine(m_world, WaitHalfASecond, [&] { isComplete = true; });
  m_client.RunFrames(27);
  EXPECT_FALSE(isComplete);
  EXPECT_NO_THROW(Tests::Locator::FindGo(m_world, "_routine_runner"));
  m_client.RunFrames(6);
  EXPECT_TRUE(isComplete);
  EXPECT_THROW(Tests::Locator::FindGo(m_world, "_routine_runner"), DTestException);
}

}  // namespace
