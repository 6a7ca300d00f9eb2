#pragma once
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/root/ClientTypes.h"
#include "engine/app/TestApp.h"
#include "engine/type/Types.h"
#include "server/InProcessLauncher.h"
#include "services/standin/StandIn.h"

/// Runs the whole client and the servers of its matches in one process, as fast as possible. Matches with the same seed
/// are identical.
class SteppedGame : public Engine::TestApp {
public:
  explicit SteppedGame(const Setup& setup) : TestApp(setup) {
    Zanter::AddClientTypes(Engine::g_types);
    m_servers->m_seed = setup.m_seed;
    GetWorld().Provide<QorServices::ISdk>(std::make_shared<QorServices::StandIn>(GetClock(), GetFiles(), m_servers));
    Load("Boot");
  }
  ~SteppedGame() { GetWorld().Quit(); }

  Zanter::Server::InProcessLauncher& Servers() const { return *m_servers; }
  /// Returns null while the player has no skater.
  Zanter::GameManager* Match() const {
    Zanter::GameManager* match = Zanter::Main::Instance ? Zanter::Main::Instance->GameManager().Get() : nullptr;
    return match && match->LocalPawnProto() ? match : nullptr;
  }

private:
  const std::shared_ptr<Zanter::Server::InProcessLauncher> m_servers =
      std::make_shared<Zanter::Server::InProcessLauncher>(GetWorld());
};

/// Plays one match against bots after the other, without menus.
class UnattendedGame : public SteppedGame {
public:
  explicit UnattendedGame(Setup setup) : SteppedGame(Unattended(setup)) {}

private:
  static Setup Unattended(Setup setup) {
    for (const char* option : {"-local", "-clientautostartmatch", "-skiponboarding"})
      setup.m_arguments.emplace_back(option);
    return setup;
  }
};
