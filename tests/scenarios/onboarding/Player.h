#pragma once
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/canvas/core/CanvasSearch.h"
#include "engine/canvas/core/Canvases.h"
#include "tests/scenarios/LocalMatch.h"

#include <gmock/gmock.h>

#include <deque>

using namespace Zanter;

/// A person who uses a client with an empty data folder. They have one device and only react to what the screen shows.
/// The tutorial is skipped.
class Player {
public:
  enum class Hand { Mouse, Touch, Keys, Pad };

  explicit Player(Hand hand = Hand::Mouse, const LocalMatch::Setup& setup = {})
      : m_hand(hand), m_match(AllowedToIdle(setup)) {
    UIManager::Get().m_isUnattended = false;
    Services().m_texts["SpaceGroups/tamsk-settingsOnboarding"] = R"({ "SkipTutorial": true })";
    Logs::OnLogMessage.Add(m_listener);
  }
  ~Player() { Logs::OnLogMessage.Remove(m_listener); }

  QorServices::StandInData& Services() { return m_match.m_client.m_services->Data(); }
  static ClientFlow& Flow() { return Main::Instance->ClientFlow(); }
  static bool IsOpen(ScreenType screen) { return ScreenManager::Get()->IsScreenOpen(screen); }
  static PlayerSlotModule& Slots() { return *OnlineManager::Current()->PlayerSlotModule(); }
  bool Reads(std::string_view text) { return m_match.m_client.Shows(text); }

  /// Waits until the screen is open and accepts input.
  testing::AssertionResult Sees(ScreenType screen, double seconds = 10) {
    const auto isReady = [&] { return IsOpen(screen) && ScreenManager::Get()->IsInteractionEnabled(); };
    if (!m_match.RunUntil(isReady, seconds)) return testing::AssertionFailure() << "no " << NameOf(screen) << m_errors;
    m_match.Run(0.1);
    return testing::AssertionSuccess();
  }

  /// With keys or a gamepad, moves the selection to the button first.
  testing::AssertionResult Presses(const std::string& name) {
    std::string problem;
    std::optional<Vec2> pixel;
    CanvasSearch search(GetCanvases());
    if (!m_match.RunUntil([&] { return bool(pixel = search.PixelOf(name, problem)); }, 10)) {
      return testing::AssertionFailure() << problem << m_errors;
    }
    if (m_hand == Hand::Mouse || m_hand == Hand::Touch) {
      Does((m_hand == Hand::Mouse ? "+ click " : "+ touch ") + name);
    } else {
      m_match.Frame();  // a screen that has just begun to take input selects a button one frame later
      if (!SteersTo(*pixel)) return testing::AssertionFailure() << "no way to steer to " << name;
      Does(m_hand == Hand::Keys ? "+ Enter tap" : "+ PadA tap");
    }
    return testing::AssertionSuccess();
  }
  testing::AssertionResult Presses(ScreenType screen, const std::string& name) {
    const testing::AssertionResult seen = Sees(screen);
    return seen ? Presses(Format("{0}/{1}", screen, name)) : seen;
  }

  /// Plays the lines of an input script.
  void Does(const std::string& lines) {
    InputScript& script = m_scripts.emplace_back(lines + "\n+ quit");
    ASSERT_EQ(script.Error(), "");
    bool isOver = false;
    script.m_view = std::make_unique<CanvasSearch>(GetCanvases());
    script.m_quit = [&](const std::string&) { isOver = true; };
    m_match.m_client.GetInput().AddSource(script);
    EXPECT_TRUE(m_match.RunUntil([&] { return isOver || m_match.m_client.IsQuitting(); }, 15)) << lines;
    m_match.m_client.GetInput().RemoveSource(script);
  }

  const Hand m_hand;
  LocalMatch m_match;
  std::string m_errors;  // errors in the log, one per line

private:
  static LocalMatch::Setup AllowedToIdle(LocalMatch::Setup setup) {
    setup.m_arguments.push_back("-afk");
    return setup;
  }
  Canvases& GetCanvases() { return Canvases::Of(m_match.m_client.GetWorld()); }

  /// Moves the selection along the longer axis of the way to the target. If that led back to an element that was
  /// visited before, uses the other axis.
  bool SteersTo(Vec2 pixel) {
    std::vector<Ref<Node>> visited;
    for (int step = 0; step < 12; ++step) {
      const Ref<Node> selected = GetCanvases().m_selection.Get();
      if (!selected) return false;
      const Vec2 way = pixel - RectTransform::Of(*selected)->ScreenRect().Centre();
      if (std::abs(way.x) + std::abs(way.y) < 4) return true;
      const bool sideways = (std::abs(way.x) > std::abs(way.y)) != (std::ranges::count(visited, selected) % 2 == 1);
      visited.push_back(selected);
      const char* side = sideways ? (way.x > 0 ? "Right" : "Left") : (way.y > 0 ? "Up" : "Down");
      Does(Format("+ {0}{1} tap", m_hand == Hand::Pad ? "Pad" : "", side));
    }
    return false;
  }
  void OnLog(Logs::Cat, Logs::Level level, const std::string& line, bool) {
    if (level == Logs::Level::ERROR) m_errors += "\n" + line;
  }

  std::deque<InputScript> m_scripts;
  decltype(Logs::OnLogMessage)::Listener m_listener = Bind<&Player::OnLog>(this);
};
