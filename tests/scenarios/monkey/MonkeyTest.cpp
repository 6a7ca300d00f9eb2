// Presses random keys and clicks random positions. No error may be logged, and the player must always be able to return
// to the main menu.
//
//     MONKEY_FRAMES=50000 MONKEY_SEED=7 build/dev/test-scenarios-monkey      for a long run; MONKEY_TRACE=1 prints each
//     action
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/canvas/core/CanvasSearch.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/LocalMatch.h"

#include <iostream>
#include <set>

namespace Zanter {
namespace {

int FromEnvironment(const char* name, int defaultValue) { return getenv(name) ? atoi(getenv(name)) : defaultValue; }

class MonkeyTest : public testing::Test {
protected:
  MonkeyTest() {
    Main::Instance->UIManager().m_isUnattended = false;
    Logs::OnLogMessage.Add(m_logListener);
  }
  ~MonkeyTest() override { Logs::OnLogMessage.Remove(m_logListener); }

  /// Performs a random action. Most actions come faster than screens fade.
  void MakeAMove() {
    const int kind = m_random.Int(0, 100);
    const Vec2 anywhere{m_random.Float(0, 1), m_random.Float(0, 1)};
    const int pause = m_random.Int(0, 4) == 0 ? m_random.Int(10, 30) : m_random.Int(1, 6);
    const bool asksToQuit =
        ScreenManager::Get()->IsScreenOpen(ScreenType::PopupModalConfirmation) && Main::Instance->ClientFlow().IsIdle();
    if (asksToQuit) return Play("0 Escape tap", pause);
    if (m_random.Int(0, 400) == 0) return HoldBack();
    if (kind < 45) return Play(Format("0 {0} tap", Pick(Keys)), pause);
    if (kind < 50) return Play(Format("0 {0} tap\n0 {1} tap", Pick(Keys), Pick(Keys)), pause);
    if (kind < 53) return Play(std::string(Pick(Accidents)), pause);
    const Vec2 at = kind < 92 ? AWidget().value_or(anywhere) : anywhere;
    if (kind % 3) return Click(at, pause);
    const Vec2 end = kind % 4 ? at : anywhere;
    Play(Format("0 finger 1 down {0} {1}\n0.01 finger 1 at {2} {3}\n0.02 finger 1 up", at.x, at.y, end.x, end.y),
         pause + 2);
  }

  /// Holds the back key long enough to cancel a search.
  void HoldBack() { Play("0 Escape down\n3.1 Escape up", 200); }

  /// Acts like a player who wants to return to the main menu: presses Back and, if that changes nothing, any button.
  /// Matches end by themselves.
  bool GoHome() {
    for (int tries = 0; tries < 40; ++tries) {
      Play("", 20);
      const std::string before = OpenScreens();
      if (before == "MainMenu " && ScreenManager::Get()->IsInteractionEnabled() && AWidget()) return true;
      Play("0 Escape tap", 20);  // may only close a list
      if (OpenScreens() == before) HoldBack();
      if (const auto at = AWidget(); at && OpenScreens() == before) Click(*at, 1);
    }
    return false;
  }

  std::string OpenScreens() {
    std::string names;
    for (const Ref<BaseScreen>& screen : ScreenManager::Get()->GetNode().FindAll<BaseScreen>(In::Children)) {
      if (screen->Type() != ScreenType::Notification) names += Format("{0} ", screen->Type());
      m_seen.insert(NameOf(screen->Type()));
    }
    return names;
  }

  LocalMatch m_match{{.m_arguments = {"-skiponboarding"}}};
  Random m_random{uint64_t(FromEnvironment("MONKEY_SEED", 1))};
  int m_menuFrames = 0, m_matches = 0;
  std::set<std::string_view> m_seen;

private:
  // Excludes the keys of the developer tools.
  static constexpr std::string_view Keys[] = {"Up",      "Down",     "Left",     "Right",           "Enter",
                                              "Escape",  "Q",        "E",        "PageUp",          "PageDown",
                                              "Home",    "Digit2",   "Digit3",   "Space",           "PadA",
                                              "PadB",    "PadX",     "PadY",     "PadUp",           "PadDown",
                                              "PadLeft", "PadRight", "PadStart", "PadLeftShoulder", "PadRightTrigger"};
  static constexpr std::string_view Accidents[] = {"0 text <b>{0}é", "0 focus lost\n0 focus gained",
                                                   "0 PadA down\n0 pad unplugged"};

  template <class List> std::ranges::range_value_t<List> Pick(const List& list) {
    return list[size_t(m_random.Int(0, int(std::size(list))))];
  }

  /// Returns the centre of a widget that can be clicked, as fractions of the screen's size.
  std::optional<Vec2> AWidget() {
    Canvases& canvases = Canvases::Of(m_match.m_client.GetWorld());
    std::vector<Vec2> pixels;
    for (const Layer* layer : canvases.Layers()) {
      for (const ShownElement& element : layer->m_elements) {
        const RectTransform* transform = element.m_transform.Get();
        if (transform && transform->GetNode().Find<Widget>() && CanvasSearch::IsInReach(*transform)) {
          pixels.push_back(transform->ScreenRect().Centre());
        }
      }
    }
    if (pixels.empty()) return {};
    const Vec2 pixel = Pick(pixels), size = canvases.ScreenSize();
    return Vec2{pixel.x / size.x, pixel.y / size.y};
  }

  void Click(Vec2 at, int frames) { Play(Format("0 mouse {0} {1}\n0 MouseLeft tap", at.x, at.y), frames); }
  void Play(const std::string& lines, int frames) {
    if (m_traces && !lines.empty()) std::cout << m_menuFrames << " " << OpenScreens() << ": " << lines << std::endl;
    InputScript script(lines);
    ASSERT_EQ(script.Error(), "") << lines;
    m_match.m_client.GetInput().AddSource(script);
    for (int i = 0; i < frames; ++i) Frame();
    m_match.m_client.GetInput().RemoveSource(script);
  }

  /// Most searches find no match, so that the test stays in the menus. Each match gets a new server.
  void Frame() {
    const ClientFlow& flow = Main::Instance->ClientFlow();
    const bool wasSearching = std::exchange(m_isSearching, flow.IsMatchmaking());
    if (m_isSearching && !wasSearching) {
      const bool finds = m_random.Int(0, 3) == 0;
      m_match.m_client.m_servers->m_result = finds ? m_found : std::nullopt;
      if (finds) m_match.Serve(), ++m_matches;
    }
    m_menuFrames += !flow.IsInMatch() && !flow.IsStartingMatch();
    m_match.Frame();
  }

  void OnLog(Logs::Cat, Logs::Level level, const std::string& line, bool) {
    if (level == Logs::Level::ERROR) ADD_FAILURE() << "frame " << m_menuFrames << ": " << line;
  }

  const std::optional<QorServices::FakeServerLauncher::Result> m_found = m_match.m_client.m_servers->m_result;
  const decltype(Logs::OnLogMessage)::Listener m_logListener = Bind<&MonkeyTest::OnLog>(this);
  const bool m_traces = FromEnvironment("MONKEY_TRACE", 0);
  bool m_isSearching = false;
};

TEST_F(MonkeyTest, CausesNoErrorAndCanAlwaysReturnToTheMenu) {
  ASSERT_TRUE(m_match.RunUntil([&] { return OpenScreens() == "MainMenu "; }));
  for (const int frames = FromEnvironment("MONKEY_FRAMES", 3000); m_menuFrames < frames;) {
    for (int moves = m_random.Int(10, 120); moves > 0; --moves) MakeAMove(), OpenScreens();
    const std::string left = OpenScreens();
    ASSERT_TRUE(GoHome()) << "frame " << m_menuFrames << ": from " << left << "only to " << OpenScreens();
  }
  std::cout << m_menuFrames << " frames of menus, " << m_matches << " servers, screens:";
  for (const std::string_view name : m_seen) std::cout << " " << name;
  std::cout << "\n";
  EXPECT_GT(m_seen.size(), 4u);
}

}  // namespace
}  // namespace Zanter
