#include "client/game/flow/client/ClientFlow.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/app/Dump.h"
#include "tests/scenarios/LocalMatch.h"
#include "tests/server/TestClient.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::ElementsAre;
using Code = ZanterResult::Code;
using FlowState = ClientFlow::ClientFlowState;

namespace {

/// A client that is signed in and finds matches, and a game server that waits for it.
class MatchFlowTest : public testing::Test {
protected:
  MatchFlowTest() {
    m_match.m_client.m_servers->m_result = QorServices::FakeServerLauncher::Result{
        QorServices::ServerAddress{"127.0.0.1", m_match.m_transport->Local().m_port}};
    m_flow.AppliedStateTransition.Add(Bind<&MatchFlowTest::OnTransition>(this));
    EXPECT_TRUE(Reach(FlowState::Idle));
    m_states.clear();
  }
  void OnTransition(FlowState, FlowState current) { m_states.push_back(current); }
  bool Reach(FlowState state, double seconds = 90) {
    return m_match.RunUntil([&] { return m_flow.CurrentStateName() == NameOf(state); }, seconds);
  }

  LocalMatch m_match{{.m_arguments = {"-afk"}}};
  ClientFlow& m_flow = Main::Instance->ClientFlow();
  std::vector<FlowState> m_states;
};

TEST_F(MatchFlowTest, EachMatchLeadsBackToTheMenus) {
  using enum ClientFlow::ClientFlowState;
  for (int i = 0; i < 2; ++i) {
    m_states.clear();
    m_match.Serve();
    EXPECT_TRUE(m_flow.LaunchStandardMatchmaking());
    EXPECT_TRUE(Reach(Match));
    EXPECT_TRUE(Reach(Idle));
    EXPECT_THAT(m_states, ElementsAre(StartingMatch, Match, EndingMatch, PostMatch, Idle));
  }
}

/// Leaving is possible at any moment, and must end everything that belongs to the match.
TEST_F(MatchFlowTest, StartingAMatchCanBeCancelledAtAnyMoment) {
  for (int frames = 0; frames < 40; ++frames) {
    m_match.Serve();
    EXPECT_TRUE(m_flow.LaunchStandardMatchmaking() && Reach(FlowState::StartingMatch));
    for (int i = 0; i < frames && m_flow.IsStartingMatch(); ++i) m_match.Frame();
    const bool signsOut = frames % 2 > 0;
    EXPECT_TRUE(signsOut ? m_flow.RequestLogout() : m_flow.LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit));
    EXPECT_TRUE(Reach(signsOut ? FlowState::Booting : FlowState::Idle, 5)) << frames;
    EXPECT_TRUE(Reach(FlowState::Idle, 5)) << frames;
    m_match.Run(0.5);
    EXPECT_TRUE(m_match.Manager().IsStopped()) << frames;
  }
  EXPECT_EQ(std::ranges::count(m_states, FlowState::StateError), 0);
}

TEST_F(MatchFlowTest, TheClientLeavesAServerThatStopsResponding) {
  EXPECT_TRUE(m_flow.LaunchStandardMatchmaking() && Reach(FlowState::StartingMatch));
  EXPECT_TRUE(m_match.RunUntil([&] { return m_match.Manager().IsConnected(); }));
  const double begin = m_match.m_client.GetClock().Now();
  const auto isOver = [&] { return !m_flow.IsStartingMatch(); };
  EXPECT_TRUE(m_match.m_client.RunUntil(isOver, 100));
  EXPECT_EQ(m_flow.GetErrorInfo().Error().ResultCode(), Code::ClientFlow_ArenaLoadingTimeoutExpired);
  EXPECT_NEAR(m_match.m_client.GetClock().Now() - begin, 60, 1);
  EXPECT_FALSE(m_match.Manager().IsConnected());  // otherwise, the match could begin behind the error message
}

/// The player joins at the last moment, so the arena is only loaded after the fight.
TEST_F(MatchFlowTest, WhoArrivesAfterTheFightHasNotLostIt) {
  m_match.Serve({.m_Arena = "Map_Yard",
                 .m_Players = {{}},
                 .m_SimulationLevel = Server::SimulationLevel::Protocol,
                 .m_GameDuration = 5});
  TestClient first(m_match.m_memory, m_match.m_transport->Local().m_port);
  first.m_reader.m_Context.m_Tables = m_match.Manager().Tables().Sizes();
  const auto runUntil = [&](const auto& condition) {
    return m_match.RunUntil([&] { return first.m_transport->Deliver(), condition(); });
  };
  ASSERT_TRUE(runUntil([&] { return first.HasHeard("S2C_CONNECTIONS_UPDATED"); }));
  first.SendVersion();
  ASSERT_TRUE(runUntil([&] { return first.HasHeard("S2C_ARENA_LOADED"); }));
  first.SendLoaded();
  const GameModeDominationStateToken& token = m_match.m_server->Scores().m_token;
  ASSERT_TRUE(runUntil([&] { return token.m_GameModeState == token.GameModeState::InFight && token.m_Timer > 4.6f; }));
  EXPECT_TRUE(m_flow.LaunchStandardMatchmaking());
  std::string dump;
  ASSERT_TRUE(runUntil([&] {
    dump = Dump(m_match.m_client.GetWorld());
    return dump.find(" wins\"") != std::string::npos;
  }));
  EXPECT_THAT(dump, testing::HasSubstr("\"Match over Team"));
  ASSERT_TRUE(runUntil([&] { return m_flow.CurrentStateName() == NameOf(FlowState::PostMatch); }));
  EXPECT_EQ(OnlineManager::Current()->PlayerSlotModule()->Stats().MatchesPlayed(), 0);
  EXPECT_EQ(Main::Instance->DataManager().m_LastEndMatchResults.m_playerTeam, GameModeScoreboard::NoTeam);
}

TEST_F(MatchFlowTest, AnIdlePlayerIsSignedOut) {
  EXPECT_TRUE(m_flow.LaunchStandardMatchmaking() && Reach(FlowState::Match));
  m_states.clear();
  Main::Instance->ZanterInputManager()->m_afkInactivityTimeCounter = 1e10f;
  EXPECT_TRUE(Reach(FlowState::Booting));
  EXPECT_THAT(m_states, ElementsAre(FlowState::Idle, FlowState::Booting));
  EXPECT_EQ(m_flow.LastBootingContext(), ClientFlow::BootingContext::Afk);
}

TEST_F(MatchFlowTest, ALostConnectionEndsTheMatch) {
  const struct {
    const char* m_fault;
    std::vector<FlowState> m_states;
  } cases[] = {
      {"disconnect 0", {FlowState::Idle}},
      {"disconnect 614", {FlowState::StateError, FlowState::Idle}},
  };
  for (const auto& test : cases) {
    m_match.Serve();
    EXPECT_TRUE(m_flow.LaunchStandardMatchmaking() && Reach(FlowState::Match));
    m_states.clear();
    m_match.m_server->Trigger(test.m_fault);
    EXPECT_TRUE(Reach(FlowState::Idle));
    EXPECT_EQ(m_states, test.m_states);
  }
}

}  // namespace
