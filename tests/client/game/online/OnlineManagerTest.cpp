#include "base/settings/Settings.h"
#include "client/game/online/config/ParametersRequest.h"
#include "client/game/online/config/VersionModule.h"
#include "client/game/online/core/MainModule.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/services/QorservicesModule.h"
#include "tests/client/game/online/OnlineTest.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

using namespace Zanter;
using Code = ZanterResult::Code;
using testing::HasSubstr;
using testing::Not;

namespace {

using OnlineManagerTest = OnlineTest;

TEST_F(OnlineManagerTest, WithoutASignInTheClientGetsItsMainSceneAndSettings) {
  m_app.GetFiles().WriteAtomically("local/configuration_client.json", R"({"PingRetry": 7})");
  m_options.m_LocalConfiguration = true;
  m_manager.RunDeauthenticated();
  EXPECT_TRUE(m_manager.IsStopped(false));
  EXPECT_FALSE(m_manager.IsStopped(true));
  Settle();
  EXPECT_TRUE(m_manager.IsRunning(true));
  EXPECT_EQ(Settings::Online::PingRetry.Value(), 7);
  EXPECT_FALSE(m_manager.QorservicesModule());
  EXPECT_EQ(m_manager.GetAuthenticationResult(false), std::nullopt);
  EXPECT_EQ(m_manager.GetAuthenticationResult(true), Code::Module_Generic_NotAuthenticated);

  m_manager.StopSlowly();
  EXPECT_EQ(Settings::Online::PingRetry.Value(), 3);
  Settle();
  EXPECT_TRUE(m_manager.IsStopped(true));
}

TEST_F(OnlineManagerTest, AnInvalidLocalConfigurationPreventsTheStart) {
  m_app.GetFiles().WriteAtomically("local/configuration_client.json", "[]");
  m_options.m_LocalConfiguration = true;
  m_manager.RunDeauthenticated();
  Settle();
  EXPECT_EQ(m_manager.GetModuleInitResult<MainModule>(false), Code::Module_Configuration_InitNoValues);
}

TEST_F(OnlineManagerTest, SigningInFetchesTheGroupsAndChecksTheBuild) {
  m_services.m_groups["tamsk-settingsAfk"] = R"({"MatchMaxInactiveSeconds": 30})";
  m_services.m_groups["tamsk-clientLogLevels"] = R"({"SOUND": "verbose"})";
  m_options.m_BuildVersion = "CL1_B2";
  RunAuthenticatedAs({"ann@example.com", "pass word"});
  EXPECT_LT(Settle(), 1);
  ASSERT_TRUE(m_manager.IsRunningAuthenticated(true));
  EXPECT_EQ(m_manager.GetAuthenticationResult(false), Code::Success);
  EXPECT_EQ(m_services.m_credentials.Email, "ann@example.com");
  EXPECT_EQ(OnlineUtils::Staging(), "Dev.the-space");
  EXPECT_EQ(Settings::Afk::MatchMaxInactiveSeconds.Value(), 30);
  EXPECT_EQ(Logs::GetLogLevel(Logs::Cat::SOUND), Logs::Level::VERBOSE);
  Logs::SetLogLevel(Logs::Cat::SOUND, Logs::Level::WARNING);

  ASSERT_EQ(m_services.m_calls.size(), 1);
  const ScriptedServices::Call& call = m_services.m_calls[0];
  EXPECT_EQ(call.m_url, "https://dev-public.services.invalid/v1/the-space/tamsk/versionrestrictor/v1/VersionStatus");
  EXPECT_EQ(call.m_headers.at("Qor-AppId"), OnlineUtils::ApplicationId);
  EXPECT_EQ(call.m_headers.at("Qor-SessionId"), "the-session");
  EXPECT_EQ(call.m_headers.at("Authorization"), "qor_v1 t=the-ticket");
  EXPECT_EQ(call.m_headers.at("Content-Type"), "application/json");
  EXPECT_EQ(call.m_body,
            Format(R"({"AppId":"{0}","Build":"CL1_B2","Populations":["tg_CrashReport.UploadReport","a.b"]})",
                   OnlineUtils::ApplicationId));

  m_manager.RunDeauthenticated();
  EXPECT_LT(Settle(), 1);
  EXPECT_TRUE(m_manager.IsRunning(true));
  EXPECT_FALSE(m_manager.IsRunningAuthenticated(false));
  EXPECT_EQ(m_services.m_sessionsDeleted, 1);
  EXPECT_EQ(m_services.m_ended, m_services.m_started);
}

TEST_F(OnlineManagerTest, GroupsThatAreFetchedLaterReachTheirHandlers) {
  m_manager.RunAuthenticated();
  Settle();
  m_services.m_http = [](const auto&) {
    return ScriptedServices::Reply{
        200,
        R"({"parameterGroups": {"tamsk-settingsAfk": {"revision": 2, "parameters": {"MatchMaxInactiveSeconds": 9}}}})"};
  };
  ParametersModule& parameters = *m_manager.ParametersModule();
  ParametersModule::ParametersRequest_Fetch fetch(true, std::vector<std::string>{"tamsk-settingsAfk", "b"});
  ASSERT_TRUE(fetch.Start(parameters));
  fetch.Update(0);
  parameters.UpdateGroups(fetch);
  EXPECT_EQ(Settings::Afk::MatchMaxInactiveSeconds.Value(), 9);
  EXPECT_EQ(m_services.m_calls.back().m_url,
            "https://dev-public.services.invalid/v1/spaces/the-space/parameters?parameterGroups=tamsk-settingsAfk,b");
  EXPECT_FALSE(m_services.m_calls.back().m_headers.contains("Content-Type"));
}

TEST_F(OnlineManagerTest, FleetUrlsAreBuiltFromTheirPatterns) {
  using enum OnlineUtils::FleetUrlType;
  m_services.m_groups["qs-sdkClientFleet"] =
      R"({"spaces": " https://h/ ", "title": " ", "profiles_all": "https://{env}public.services.invalid/{version}/{profileId}/"})";
  m_manager.RunAuthenticated();
  Settle();
  const ParametersModule& parameters = *m_manager.ParametersModule();
  EXPECT_EQ(OnlineUtils::GetFleetDefaultServiceUrl("a", "B"), "https://h/a/v1/B");
  EXPECT_EQ(parameters.GetFleetUrl(Profiles_All, OnlineEndpoint::S2s, "v7", "ann", "a", "v2", "B"),
            "https://dev-s2s.services.invalid/v7/ann/a/v2/B");
  EXPECT_EQ(parameters.GetFleetUrl(Spaces, OnlineEndpoint::Public, "", "", "", "", ""), "https://h/");
  EXPECT_EQ(parameters.GetFleetUrl(Title, OnlineEndpoint::Public, "", "", "a", "", "B"), "");
}

TEST_F(OnlineManagerTest, AHandlerForABaseClassIsOnlyCalledWhenItIsConnected) {
  m_manager.RunDeauthenticated();
  Settle();
  int running = 0;
  const auto count = Bind(this, [&](OnlineModule&, bool isRunning) { running += isRunning; });
  EXPECT_TRUE(m_manager.ConnectToModule<OnlineModule>(count, true, false));
  EXPECT_FALSE(m_manager.ConnectToModule<OnlineModule>(count, true, false));
  m_manager.RunAuthenticated();
  Settle();
  EXPECT_EQ(running, 3);
  EXPECT_TRUE(m_manager.DisconnectFromModule<OnlineModule>(count, false));
}

TEST_F(OnlineManagerTest, OfflineThereIsNoSignIn) {
  m_options.m_Offline = true;
  m_manager.RunAuthenticated();
  Settle();
  EXPECT_TRUE(m_manager.IsRunning(true));
  EXPECT_EQ(m_services.m_started, 0);
}

TEST_F(OnlineManagerTest, FiftySignInsLeaveNothingBehind) {
  const auto round = [this] {
    m_manager.RunAuthenticated();
    Settle();
    EXPECT_TRUE(m_manager.IsRunningAuthenticated(true));
    m_manager.RunDeauthenticated();
    Settle();
  };
  round();
  m_app.Mark();
  for (int i = 0; i < 50; ++i) round();
  EXPECT_EQ(m_app.Growth(), "");
  EXPECT_EQ(m_services.m_facades, 0);
  EXPECT_EQ(m_services.m_sessionsDeleted, 51);
}

TEST_F(OnlineManagerTest, LogsKeepSecrets) {
  Logs::SetLogLevel(Logs::Cat::ONLINE, Logs::Level::VERBOSE);
  const LogCapture log;
  m_services.m_http = [](const auto&) { return ScriptedServices::Reply{500}; };
  RunAuthenticatedAs({"ann@example.com", "pass word"});
  Settle();
  m_manager.StopSlowly();
  Settle();
  Logs::SetLogLevel(Logs::Cat::ONLINE, Logs::Level::WARNING);
  EXPECT_THAT(log.Lines(), HasSubstr("[QorservicesModule] - Credentials: Supplied (ann@example.com)"));
  EXPECT_THAT(log.Lines(), HasSubstr("VersionRequest_Check: Try #3 failed: 500500. Aborting."));
  EXPECT_THAT(log.Lines(), Not(HasSubstr("pass word")));
  EXPECT_THAT(log.Lines(), Not(HasSubstr("the-ticket")));
}

TEST_F(OnlineManagerTest, NotificationsReachTheHandlersOfTheirType) {
  struct Listener {
    void OnNotification(NotificationCustomType, const std::string& content) { m_received += content + ";"; }
    std::string m_received;
  } listener;
  m_manager.RunAuthenticated();
  Settle();
  for (int twice = 0; twice < 2; ++twice) {
    m_manager.QorservicesModule()->RegisterToNotificationReceived(NotificationCustomType::matchmaking,
                                                                  Bind<&Listener::OnNotification>(&listener));
  }
  m_services.m_notifications = {{"MatchMaking", "a"}, {"unheard of", "b"}, {"7", "c"}, {"matchmaking", "d"}};
  m_app.RunFrames(1);
  EXPECT_EQ(listener.m_received, "a;d;");
}

TEST_F(OnlineManagerTest, UnresponsiveServicesDelayNeitherTheFrameNorTheExit) {
  m_services.m_deleteSession = ScriptedServices::Silent;
  m_services.m_endRefusals = 1000000;
  const auto now = [this] { return m_app.GetClock().Now(); };
  m_manager.RunAuthenticated();
  Settle();
  const double before = now();
  m_manager.StopSlowly();
  m_app.RunFrames(10);
  // If the manager waited for the services, the clock would have advanced further.
  EXPECT_NEAR(now() - before, 10.0 / 60, 1e-6);
  EXPECT_LT(Settle(), 5.5);
  EXPECT_TRUE(m_manager.IsStopped(true));

  m_manager.RunAuthenticated();
  Settle();
  const double exit = now();
  m_manager.StopImmediately();
  EXPECT_NEAR(now() - exit, 5, 0.1);
  EXPECT_TRUE(m_manager.IsStopped(true));
}

/// A fault of the services, the error that the player sees, and the longest time that this may take.
struct Fault {
  const char* m_name;
  void (*m_set)(ScriptedServices& services);
  Code m_expected;
  double m_seconds = 1;
};

void SetVersionResponse(ScriptedServices& services, const ScriptedServices::Reply& reply) {
  services.m_http = [reply](const ScriptedServices::Call&) { return reply; };
}

const Fault s_faults[] = {
    {"Configure", [](auto& s) { s.m_configured = 3; }, Code::Module_Qorservices_InitSdkConfigurationFailed},
    {"SessionRefused", [](auto& s) { s.m_createSession = s.Failing; },
     Code::Module_Qorservices_InitSessionCreationFailed},
    {"SessionSilent", [](auto& s) { s.m_createSession = s.Silent; }, Code::Module_Qorservices_InitTimeout, 61},
    {"InfoRefused", [](auto& s) { s.m_requestInfo = s.Failing; }, Code::Module_Qorservices_InitApplicationFetchFailed},
    {"PopulationsRefused", [](auto& s) { s.m_requestPopulations = s.Failing; },
     Code::Module_Qorservices_InitPopulationFetchFailed},
    {"AllSilentAfterTheSession", [](auto& s) { s.m_requestInfo = s.m_deleteSession = s.Silent; },
     Code::Module_Qorservices_InitTimeout, 66},
    {"NoSwitch", [](auto& s) { s.m_groups.erase("tamsk-clientModuleSwitches"); }, Code::Module_Version_Disabled},
    {"SwitchIsNoFlag", [](auto& s) { s.m_groups["tamsk-clientModuleSwitches"] = R"({"VersionModule": "true"})"; },
     Code::Module_Version_Disabled},
    {"GroupsAreNoJson", [](auto& s) { s.m_groups["tamsk-clientModuleSwitches"] = "}{"; },
     Code::Module_Version_Disabled},
    {"Patch",
     [](auto& s) {
       SetVersionResponse(s, {200, R"({"Status": 1})"});
     },
     Code::Success},
    {"Denied",
     [](auto& s) {
       SetVersionResponse(s, {200, R"({"status": 2})"});
     },
     Code::Module_Version_VersionDenied},
    {"Over",
     [](auto& s) {
       SetVersionResponse(s, {200, R"({"Status": 3})"});
     },
     Code::Module_Version_VersionOver},
    {"UnknownStatus",
     [](auto& s) {
       SetVersionResponse(s, {200, R"({"Status": -7})"});
     },
     Code::Module_Version_VersionDenied},
    {"VersionRefused", [](auto& s) { SetVersionResponse(s, {503}); }, Code::Success, 5},
    {"VersionFailing",
     [](auto& s) {
       SetVersionResponse(s, {200, "", s.Failing});
     },
     Code::Success, 5},
    {"VersionSilent",
     [](auto& s) {
       SetVersionResponse(s, {200, "", s.Silent});
     },
     Code::Module_Version_InitTimeout, 16},
    {"VersionIsNoJson",
     [](auto& s) {
       SetVersionResponse(s, {200, "<html>"});
     },
     Code::Success},
    {"VersionIsEmpty",
     [](auto& s) {
       SetVersionResponse(s, {200, ""});
     },
     Code::Success},
    {"VersionThrows", [](auto& s) { s.m_http = [](const auto&) -> ScriptedServices::Reply { throw 1; }; },
     Code::Success},
    {"NoAddress", [](auto& s) { s.m_groups.erase("tamsk-urls"); }, Code::Success},
};

class OnlineFaultTest : public OnlineTest, public testing::WithParamInterface<Fault> {};

TEST_P(OnlineFaultTest, EndsInItsCodeAndTheClientStaysUsable) {
  const ScriptedServices healthy = m_services;
  m_manager.RunDeauthenticated();
  Settle();
  GetParam().m_set(m_services);
  m_manager.RunAuthenticated();
  EXPECT_LE(Settle(), GetParam().m_seconds);
  EXPECT_EQ(m_manager.GetAuthenticationResult(false), GetParam().m_expected);
  EXPECT_TRUE(m_manager.IsRunning(true));

  m_manager.RunDeauthenticated();
  Settle();
  EXPECT_EQ(m_services.m_facades, 0);
  EXPECT_EQ(m_services.m_ended, m_services.m_started);
  m_services = healthy;
  m_manager.RunAuthenticated();
  Settle();
  EXPECT_TRUE(m_manager.IsRunningAuthenticated(true));
}

INSTANTIATE_TEST_SUITE_P(Faults, OnlineFaultTest, testing::ValuesIn(s_faults),
                         [](const auto& info) { return info.param.m_name; });

}  // namespace
