#include "client/game/flow/client/ClientFlow.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/matchmaking/MatchmakingModule.h"
#include "client/game/startup/boot/Boot.h"
#include "tests/common/AllocatedBytes.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/Client.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using Code = ZanterResult::Code;
using FlowState = ClientFlow::ClientFlowState;
using Kind = QorServices::Fault::Kind;

namespace {

/// A client that is signed in and shows its menus.
class ClientFlowTest : public testing::Test {
protected:
  explicit ClientFlowTest(std::vector<std::string> arguments = {}) : m_client({.m_arguments = std::move(arguments)}) {
    m_flow.AppliedStateTransition.Add(Bind<&ClientFlowTest::OnTransition>(this));
    EXPECT_TRUE(Reach(FlowState::Idle));
    m_states.clear();
  }
  void OnTransition(FlowState, FlowState current) {
    m_states.push_back(current);
    if (current == FlowState::StateError) m_errors.push_back(m_flow.GetErrorInfo().Error().ResultCode());
  }
  bool Reach(FlowState state, double seconds = 10) {
    return m_client.RunUntil([&] { return m_flow.CurrentStateName() == NameOf(state); }, seconds);
  }
  bool SignOutAndIn() { return m_flow.RequestLogout() && Reach(FlowState::Booting) && Reach(FlowState::Idle); }
  /// Returns the fault of a call to the services, so that tests can set it.
  QorServices::Fault& Fault(const std::string& call) { return m_client.m_services->Data().m_faults[call]; }

  Client m_client;
  ClientFlow& m_flow = Main::Instance->ClientFlow();
  std::vector<FlowState> m_states;
  std::vector<Code> m_errors;
};

TEST_F(ClientFlowTest, SigningOutVoluntarilyIsNoError) {
  EXPECT_TRUE(SignOutAndIn());
  EXPECT_THAT(m_states, ElementsAre(FlowState::Booting, FlowState::StateLogin, FlowState::Idle));
  EXPECT_EQ(m_flow.LastBootingContext(), ClientFlow::BootingContext::LoggedOut);
}

TEST_F(ClientFlowTest, TheFirstReasonToSignOutCounts) {
  m_flow.RequestReboot(ClientFlow::BootingContext::Maintenance);
  m_flow.RequestReboot(ClientFlow::BootingContext::Afk);
  EXPECT_TRUE(Reach(FlowState::Booting));
  EXPECT_EQ(m_flow.LastBootingContext(), ClientFlow::BootingContext::Maintenance);
  EXPECT_FALSE(m_flow.RequestLogout());
}

TEST_F(ClientFlowTest, EachErrorLeadsBackByItsSeverity) {
  const struct {
    bool m_signsOut;
    std::vector<FlowState> m_states;
  } cases[] = {
      {false, {FlowState::StateError, FlowState::Idle}},
      {true, {FlowState::StateError, FlowState::Booting, FlowState::StateLogin, FlowState::Idle}},
  };
  for (const auto& test : cases) {
    m_states.clear();
    m_flow.SetTestError(Code::Module_Matchmaking_CodeFailed, 0, test.m_signsOut);
    EXPECT_TRUE(Reach(FlowState::StateError));
    m_flow.ResetErrorState();
    EXPECT_TRUE(Reach(FlowState::Idle));
    EXPECT_EQ(m_states, test.m_states);
  }
}

TEST_F(ClientFlowTest, AFailedSearchIsAnError) {
  m_client.m_servers->m_result = QorServices::FakeServerLauncher::Result{{}, "out of order"};
  EXPECT_TRUE(m_flow.LaunchStandardMatchmaking());
  EXPECT_TRUE(m_flow.IsMatchmaking() && m_flow.CanCancelLaunch());
  EXPECT_TRUE(Reach(FlowState::StateError));
  EXPECT_TRUE(Reach(FlowState::Idle));
  EXPECT_THAT(m_errors, ElementsAre(Code::Module_Matchmaking_NotificationFailed));
}

TEST_F(ClientFlowTest, ACancelledSearchLeadsNowhere) {
  m_client.m_servers->m_result = {};
  EXPECT_TRUE(m_flow.LaunchStandardMatchmaking());
  m_client.RunFrames(60);
  EXPECT_TRUE(m_flow.CancelLaunch());
  EXPECT_FALSE(m_flow.CancelLaunch() || m_flow.IsMatchmaking());
  m_client.RunFrames(60);
  EXPECT_THAT(m_states, IsEmpty());
}

/// The client must report each fault of the services, and sign in as soon as they work again.
TEST_F(ClientFlowTest, BrokenServicesLeaveTheClientUsable) {
  const struct {
    const char* m_call;
    Kind m_kind;
    Code m_error;
  } cases[] = {
      {"Configure", Kind::Refused, Code::Module_Qorservices_InitSdkConfigurationFailed},
      {"CreateSession", Kind::Refused, Code::Module_Qorservices_InitSessionCreationFailed},
      {"CreateSession", Kind::Silent, Code::Module_Qorservices_InitTimeout},
      {"RequestInfo", Kind::Silent, Code::Module_Qorservices_InitTimeout},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.m_call);
    m_errors.clear();
    Fault(test.m_call) = {test.m_kind};
    EXPECT_TRUE(m_flow.RequestLogout());
    EXPECT_TRUE(Reach(FlowState::StateError, 80));
    EXPECT_THAT(m_errors, ElementsAre(test.m_error));
    m_client.m_services->Data().m_faults.clear();
    EXPECT_TRUE(Reach(FlowState::Idle, 20));
  }
}

TEST_F(ClientFlowTest, SigningInAndOutLeavesNothingBehind) {
  for (int i = 0; i < 500; ++i) ASSERT_TRUE(SignOutAndIn());  // creates the objects that are only created once
  m_client.Mark();
  m_states.clear(), m_states.reserve(4000);
  const size_t memory = AllocatedBytes();
  for (int i = 0; i < 50; ++i) ASSERT_TRUE(SignOutAndIn());
  EXPECT_EQ(m_client.Growth(), "");
  // The allocator keeps a few thousand bytes in its caches. Losing one block per round would add up to 16,000 bytes.
  EXPECT_LT(AllocatedBytes(), memory + 12000);
}

TEST_F(ClientFlowTest, UnresponsiveServicesDoNotDelayTheExit) {
  Fault("DeleteSession") = {Kind::Silent};
  Fault("Uninitialize") = {Kind::Refused};
  Boot::Instance->RequestShutdown();
  EXPECT_TRUE(m_client.RunUntil([&] { return m_client.IsQuitting(); }, 6));
}

class LaunchOptionTest : public ClientFlowTest {
protected:
  LaunchOptionTest() : ClientFlowTest({"-username", "ann@home.net", "-userpassword", "hidden"}) {}
};

TEST_F(LaunchOptionTest, CredentialsInTheLaunchOptionsHavePriority) {
  EXPECT_FALSE(m_flow.RequestLogin("bob@home.net", "other"));
  EXPECT_TRUE(m_flow.RequestLogout());
  EXPECT_TRUE(Reach(FlowState::Booting));
  const LogCapture log;
  EXPECT_TRUE(m_flow.RequestLogin("bob@home.net", "other"));
  EXPECT_TRUE(Reach(FlowState::Idle));
  EXPECT_EQ(m_flow.Email(), "ann@home.net");
  EXPECT_THAT(log.Lines(), HasSubstr("Credentials: Supplied (ann@home.net)"));
  EXPECT_THAT(log.Lines(), Not(HasSubstr("hidden")));
}

}  // namespace
