#pragma once
#include "client/game/online/matchmaking/MatchmakingModule.h"
#include "services/standin/FakeServerLauncher.h"
#include "services/standin/StandIn.h"
#include "tests/client/game/online/OnlineTest.h"

/// A client that uses the game's own stand-in for online services.
class StandInTest : public OnlineClientTest {
protected:
  explicit StandInTest(double step = 1.0 / 60, std::shared_ptr<QorServices::IGameServerLauncher> servers = nullptr)
      : OnlineClientTest(step), m_services(m_app.GetClock(), m_app.GetFiles(), servers ? servers : m_servers) {
    m_app.GetWorld().Provide<QorServices::ISdk>(m_services);
  }
  ~StandInTest() override { m_manager.StopImmediately(); }

  bool SignIn() {
    m_manager.RunAuthenticated();
    Settle();
    return m_manager.IsRunningAuthenticated(true);
  }
  void SignOut() {
    m_manager.RunDeauthenticated();
    Settle();
  }

  /// The result of a search, and its duration in seconds, which is nullopt if the search couldn't start.
  struct Found {
    Zanter::ZanterResult::Code m_code = Zanter::ZanterResult::Code::Module_Generic_NoInstance;
    std::optional<Zanter::MatchmadeData> m_server = {};
    double m_seconds = 0;
  };
  Found Search(const std::string& playlist = "competitive") {
    Found found;
    Zanter::MatchmakingModule* module = m_manager.MatchmakingModule();
    if (!module || !module->StartMatchmaking(Zanter::MatchmakingOptions(playlist))) return found;
    bool isOver = false;
    const auto keep = [&](const Zanter::ZanterResult& result, const std::optional<Zanter::MatchmadeData>& server) {
      found.m_code = result.ResultCode();
      found.m_server = server;
      isOver = true;
    };
    const auto handler = Engine::Bind(this, keep);
    module->EventMatchmakingCompleted(handler, true);
    const double begin = m_app.GetClock().Now();
    EXPECT_TRUE(m_app.RunUntil([&] { return isOver; }, 120));
    module->EventMatchmakingCompleted(handler, false);
    found.m_seconds = m_app.GetClock().Now() - begin;
    return found;
  }

  const std::shared_ptr<QorServices::FakeServerLauncher> m_servers =
      std::make_shared<QorServices::FakeServerLauncher>();
  QorServices::StandIn m_services;
};
