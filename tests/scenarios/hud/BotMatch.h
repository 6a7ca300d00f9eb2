#pragma once
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/LocalMatch.h"

/// A match against bots that is started through the whole client flow. The player does nothing.
class BotMatch : public LocalMatch {
public:
  explicit BotMatch(Setup setup = {}) : LocalMatch(WithoutMenus(std::move(setup))) {}

  /// Starts the server's next match. `seconds` is its duration.
  void Order(double seconds, uint64_t seed = 1) {
    Zanter::Server::MatchOrder order = LocalMatch::Order();
    order.m_SimulationLevel = Zanter::Server::SimulationLevel::Match;
    order.m_Difficulty = Zanter::BotDifficulty::Hard;
    order.m_GameDuration = seconds;
    order.m_Seed = seed;
    Serve(order);
  }
  /// Searches for the match and waits until the HUD is shown. `eachFrame` is called in every frame.
  template <class F> bool Enter(const std::string& name, F eachFrame) {
    Zanter::ClientFlow& flow = Zanter::Main::Instance->ClientFlow();
    if (!RunUntil([&] { return eachFrame(), flow.IsIdle(); }) || !flow.LaunchStandardMatchmaking()) return false;
    return RunUntil([&] {
      eachFrame();
      Zanter::Main::Instance->DataManager().m_lastGameStartConfig.m_playerName = name;
      return LocalPawn() && Hud();
    });
  }
  bool Enter(const std::string& name = "Tester") {
    return Enter(name, [] {});
  }
  static Engine::Node* Screen(Zanter::ScreenType type) {
    const auto screen = Zanter::ScreenManager::Get()->GetScreenByType(type);
    return screen ? &screen->GetNode() : nullptr;
  }
  static Engine::Node* Hud() { return Screen(Zanter::ScreenType::Hud); }
  static bool IsFight() { return Zanter::GameModeBase::Running() && Zanter::GameModeBase::Running()->IsInGame(); }

private:
  static Setup WithoutMenus(Setup setup) {
    setup.m_arguments = {"-skiponboarding", "-afk"};
    return setup;
  }
};
