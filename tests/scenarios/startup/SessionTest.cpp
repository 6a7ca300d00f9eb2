#include "client/game/flow/client/ClientFlow.h"
#include "shared/match/arena/Arena.h"
#include "tests/scenarios/LocalMatch.h"

using namespace Zanter;
using FlowState = ClientFlow::ClientFlowState;

namespace {

/// Runs a whole session: the client signs in, searches for a match and connects to a game server.
struct SessionTest : testing::Test {
  bool Reach(FlowState state, double seconds) {
    return m_match.RunUntil([&] { return m_flow.CurrentStateName() == NameOf(state); }, seconds);
  }
  LocalMatch m_match{{.m_arguments = {"-local", "-clientautostartmatch", "-skiponboarding"}}};
  ClientFlow& m_flow = Main::Instance->ClientFlow();
};

TEST_F(SessionTest, ASearchLeadsToAMatchAndBackToTheMenus) {
  EXPECT_TRUE(Reach(FlowState::Match, 20));
  EXPECT_TRUE(Reach(FlowState::EndingMatch, 20));
  EXPECT_TRUE(Reach(FlowState::Idle, 20));
  EXPECT_FALSE(Main::Instance->Loader()->Arena());
}

TEST_F(SessionTest, TheClientWaitsForAMatchForAMinute) {
  for (const char* fault : {"hold-start", "no-spawns"}) {
    m_match.Serve();
    m_match.m_server->Trigger(fault);
    EXPECT_TRUE(Reach(FlowState::StartingMatch, 20)) << fault;
    EXPECT_FALSE(Reach(FlowState::StateError, 58)) << fault;
    EXPECT_TRUE(Reach(FlowState::StateError, 5)) << fault;
    EXPECT_EQ(m_flow.GetErrorInfo().Error().ResultCode(), ZanterResult::Code::ClientFlow_ArenaLoadingTimeoutExpired);
    m_flow.ResetErrorState();
    EXPECT_TRUE(Reach(FlowState::Idle, 20)) << fault;
  }
}

}  // namespace
