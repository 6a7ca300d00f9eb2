#include "client/game/online/matchmaking/PlaylistModule.h"
#include "tests/client/game/online/StandInTest.h"
#include "tests/common/AllocatedBytes.h"

using namespace Zanter;
using enum ZanterResult::Code;
using Code = ZanterResult::Code;
using Kind = QorServices::Fault::Kind;

namespace {

/// A call to the services, and the errors that the player gets if the call is refused, has no reply, returns invalid
/// JSON, or returns an empty reply.
struct CallWithFaults {
  const char* m_name;
  Code m_refused, m_silent, m_badJson, m_emptyBody;
};

constexpr CallWithFaults s_calls[] = {
    {"Configure", Module_Qorservices_InitSdkConfigurationFailed, Module_Qorservices_InitSdkConfigurationFailed,
     Module_Qorservices_InitSdkConfigurationFailed, Module_Qorservices_InitSdkConfigurationFailed},
    {"CreateSession", Module_Qorservices_InitSessionCreationFailed, Module_Qorservices_InitTimeout,
     Module_Qorservices_InitSessionCreationFailed, Module_Qorservices_InitSessionCreationFailed},
    {"RequestInfo", Module_Qorservices_InitApplicationFetchFailed, Module_Qorservices_InitTimeout,
     Module_Qorservices_InitApplicationFetchFailed, Module_Qorservices_InitApplicationFetchFailed},
    {"RequestPopulations", Module_Qorservices_InitPopulationFetchFailed, Module_Qorservices_InitTimeout,
     Module_Qorservices_InitPopulationFetchFailed, Module_Qorservices_InitPopulationFetchFailed},
    {"VersionStatus", Success, Module_Version_InitTimeout, Success, Success},
    {"Playlist", Module_Playlist_InitFetchFailed, Module_Playlist_InitTimeout, Module_Playlist_InitFetchFailed,
     Module_Playlist_InitFetchFailed},
    {"StartMatchmaking", Module_Matchmaking_StartFailed, Module_Matchmaking_StartFailed, Module_Matchmaking_StartFailed,
     Module_Matchmaking_StartFailed},
    {"matchmaking", Success, Success, Success, Success},
    {"ServerReady", Module_Matchmaking_PollFailed, Module_Matchmaking_PollFailed, Module_Matchmaking_PollFailed,
     Module_Matchmaking_PollFailed},
    {"DeleteSession", Success, Success, Success, Success},
    {"Uninitialize", Success, Success, Success, Success},
};

class StandInFaultTest : public StandInTest, public testing::WithParamInterface<CallWithFaults> {
protected:
  /// Signs in and searches for a match. Returns the first error.
  Code Play() {
    if (!SignIn()) return m_manager.GetAuthenticationResult(true).value();
    const Code playlists = m_manager.GetModuleInitResult<PlaylistModule>(false).value();
    return playlists == Success ? Search().m_code : playlists;
  }
};

TEST_P(StandInFaultTest, EndsInItsCodeAndTheClientStaysUsable) {
  const auto& [name, refused, silent, badJson, emptyBody] = GetParam();
  const std::pair<Kind, Code> faults[] = {
      {Kind::Refused, refused}, {Kind::Silent, silent}, {Kind::BadJson, badJson}, {Kind::EmptyBody, emptyBody}};
  for (const auto& [fault, expected] : faults) {
    SCOPED_TRACE(NameOf(fault));
    auto& requested = m_services.Data().m_faults;
    requested[name] = {fault};
    // Otherwise, the server's state would not be polled.
    if (std::string_view(name) == "ServerReady") requested["matchmaking"] = {Kind::Silent};
    EXPECT_EQ(Play(), expected);
    SignOut();
    EXPECT_TRUE(m_manager.IsRunning(true));

    requested.clear();
    EXPECT_EQ(Play(), Success);
    SignOut();
  }
}

INSTANTIATE_TEST_SUITE_P(Calls, StandInFaultTest, testing::ValuesIn(s_calls),
                         [](const auto& info) { return std::string(info.param.m_name); });

/// Ending the session gets no reply either, which alone takes five seconds.
TEST_F(StandInTest, NoUnresponsiveServiceDelaysTheExitInAnyFrameOfASignIn) {
  for (const char* call : {"CreateSession", "RequestInfo", "RequestPopulations", "VersionStatus", "Playlist",
                           "iplocation", "stats", "SpaceNews", "Uninitialize"}) {
    m_services.Data().m_faults = {{call, {Kind::Silent}}, {"DeleteSession", {Kind::Silent}}};
    for (int frame = 0; frame < 30; ++frame) {
      m_manager.RunAuthenticated();
      m_app.RunFrames(frame);
      m_manager.StopSlowly();
      ASSERT_LT(Settle(), 6) << call << " in frame " << frame;
      ASSERT_TRUE(m_manager.IsStopped(true));
    }
  }
}

TEST_F(StandInTest, HundredsOfSessionsLeaveNothingBehind) {
  const auto round = [this] {
    ASSERT_TRUE(SignIn());
    EXPECT_EQ(Search().m_code, Success);
    SignOut();
    m_servers->m_orders.clear();
  };
  round();
  m_app.Mark();
  const size_t memory = AllocatedBytes();
  for (int i = 0; i < 500; ++i) round();
  EXPECT_EQ(m_app.Growth(), "");
  // The allocator keeps a few thousand bytes in its caches. Losing one block per round would add up to 16,000 bytes.
  EXPECT_LT(AllocatedBytes(), memory + 12000);
}

}  // namespace
