#include "client/game/flow/client/ClientFlow.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "tests/scenarios/Client.h"

using namespace Zanter;

namespace {

/// The client as it starts with `./play --headless -local -clientautostartmatch -skiponboarding`.
class FindMatchTest : public testing::Test {
protected:
  ClientFlow& Flow() { return Main::Instance->ClientFlow(); }
  /// Returns the seconds from the start of the search until the server is known, or -1 if that never happens.
  double SecondsUntilTheServerIsKnown() {
    const auto isSearching = [&] { return !m_client.m_servers->m_orders.empty(); };
    if (!m_client.RunUntil(isSearching, 2)) return -1;
    const double begin = m_client.GetClock().Now();
    return m_client.RunUntil([&] { return Flow().IsStartingMatch(); }, 60) ? m_client.GetClock().Now() - begin : -1;
  }

  Client m_client{{.m_arguments = {"-local", "-clientautostartmatch", "-skiponboarding"}}};
};

TEST_F(FindMatchTest, TheClientGetsFromItsStartToAServer) {
  EXPECT_LT(SecondsUntilTheServerIsKnown(), 0.2);
  EXPECT_EQ(Main::Instance->NetworkManager().m_serverIpAddress, "127.0.0.1");
  EXPECT_EQ(Main::Instance->NetworkManager().m_serverPort, 4711);
}

TEST_F(FindMatchTest, WithoutANotificationThePollFindsTheServer) {
  m_client.m_services->Data().m_faults["matchmaking"] = {QorServices::Fault::Kind::Silent};
  EXPECT_NEAR(SecondsUntilTheServerIsKnown(), 15, 0.3);
  EXPECT_EQ(Main::Instance->NetworkManager().m_serverPort, 4711);
}

}  // namespace
