#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/matchmaking/PlaylistModule.h"
#include "client/game/online/services/QorservicesModule.h"
#include "engine/type/Json.h"
#include "services/standin/GameServerProgram.h"
#include "tests/client/game/online/StandInTest.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

using namespace Zanter;
using Code = ZanterResult::Code;
using Kind = QorServices::Fault::Kind;
using testing::HasSubstr;
using testing::Not;

namespace {

class MatchmakingTest : public StandInTest {};

TEST_F(MatchmakingTest, TheServerIsReportedImmediately) {
  m_options.m_BuildVersion = "CL1_B2";
  ASSERT_TRUE(SignIn());
  const Found found = Search();
  EXPECT_EQ(found.m_code, Code::Success);
  EXPECT_EQ(found.m_server->m_ServerIp, "127.0.0.1");
  EXPECT_EQ(found.m_server->m_ServerPort, 4711);
  EXPECT_TRUE(found.m_server->m_ViaNotification);
  EXPECT_LT(found.m_seconds, 0.2);

  MatchmakingModule& module = *m_manager.MatchmakingModule();
  EXPECT_EQ(module.LastMatchmakingOptions()->m_PlaylistId, "competitive");
  ASSERT_EQ(m_servers->m_orders.size(), 1);
  EXPECT_THAT(
      m_servers->m_orders[0],
      HasSubstr(Format(R"({"SessionId":"{0}","PlaylistId":"competitive","Arena":"Map_Yard","Mode":"Domination",)"
                       R"("Players":[{{"ProfileId":"{1}","Team":0}}],"Bots":"FillTeams","Difficulty":"Easy")",
                       module.LastIdempotencyId(), m_manager.QorservicesModule()->ProfileId())));
}

TEST_F(MatchmakingTest, WithoutANotificationThePollFindsTheServer) {
  ASSERT_TRUE(SignIn());
  m_services.Data().m_faults["matchmaking"] = {Kind::Silent};
  Found found = Search();
  EXPECT_EQ(found.m_server->m_ServerPort, 4711);
  EXPECT_FALSE(found.m_server->m_ViaNotification);
  EXPECT_NEAR(found.m_seconds, 15, 0.2);

  const auto server = std::exchange(m_servers->m_result, std::nullopt);
  m_app.GetWorld().After(20, Bind(this, [&] { m_servers->m_result = server; }));
  EXPECT_NEAR(Search().m_seconds, 25, 0.3);
}

TEST_F(MatchmakingTest, OnlyValidNotificationsOfTheCurrentSearchCount) {
  ASSERT_TRUE(SignIn());
  m_services.Data().m_faults["matchmaking"] = {Kind::Silent};
  const struct {
    const char* m_news;  // {0} is replaced by the id of the ticket
    Code m_expected;
    uint16_t m_port;  // port 4711 is found by polling
  } cases[] = {
      {R"({{"TicketID": "{0}", "ServerAddress": "10.0.0.1", "ServerPort": 7, "Status": "READY"}})", Code::Success, 7},
      {R"({{"TicketID": "{0}", "ServerAddress": "10.0.0.1", "ServerPort": 0, "Status": "READY"}})", Code::Success,
       4711},
      {R"({{"TicketID": "{0}", "ServerAddress": "", "ServerPort": 7, "Status": "READY"}})", Code::Success, 4711},
      {R"({{"TicketID": "{0}", "ServerAddress": "10.0.0.1", "ServerPort": 65543}})", Code::Success, 4711},
      {R"({{"TicketID": "another", "ServerAddress": "10.0.0.1", "ServerPort": 7}})", Code::Success, 4711},
      {R"({{"TicketID": "another", "Status": "FAILED"}})", Code::Success, 4711},
      {R"({{"TicketID": "{0}", )", Code::Success, 4711},
      {R"({{"TicketID": "{0}", "Status": "FAILED"}})", Code::Module_Matchmaking_NotificationFailed, 0},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.m_news);
    m_app.GetWorld().After(0, Bind(this, [&] {
                             const std::string& ticket = m_manager.MatchmakingModule()->LastIdempotencyId();
                             m_services.Notify({"matchmaking", Format(test.m_news, ticket)});
                           }));
    const Found found = Search();
    EXPECT_EQ(found.m_code, test.m_expected);
    EXPECT_EQ(found.m_server ? found.m_server->m_ServerPort : 0, test.m_port);
  }
}

TEST_F(MatchmakingTest, AServerThatCannotStartEndsTheSearch) {
  ASSERT_TRUE(SignIn());
  m_servers->m_result = QorServices::FakeServerLauncher::Result{{}, "out of order"};
  EXPECT_EQ(Search().m_code, Code::Module_Matchmaking_NotificationFailed);
  m_services.Data().m_faults["matchmaking"] = {Kind::Silent};
  EXPECT_EQ(Search().m_code, Code::Module_Matchmaking_PollFailed);
  m_services.Data().m_texts["Post/StartMatchmaking"] = R"({"idempotencyID": "another"})";
  EXPECT_EQ(Search().m_code, Code::Module_Matchmaking_StartFailed);
}

TEST_F(MatchmakingTest, ASecondTryIsAnotherSearch) {
  ASSERT_TRUE(SignIn());
  m_services.Data().m_faults["StartMatchmaking"] = {.m_kind = Kind::Refused, .m_calls = 1};
  EXPECT_TRUE(Search().m_server->m_ViaNotification);
  ASSERT_EQ(m_servers->m_orders.size(), 1);
  EXPECT_THAT(m_servers->m_orders[0], Not(HasSubstr(m_manager.MatchmakingModule()->LastIdempotencyId())));

  // The first try has also started a server, but its reply comes too late.
  m_services.Data().m_faults["StartMatchmaking"] = {.m_delay = 16, .m_calls = 1};
  m_app.GetWorld().After(16.5, Bind(this, [&] { m_servers->m_result->Result->Port = 4712; }));
  EXPECT_EQ(Search().m_server->m_ServerPort, 4712);
  EXPECT_EQ(m_servers->m_orders.size(), 3);
}

TEST_F(MatchmakingTest, AnInvalidSearchDoesNotStart) {
  EXPECT_EQ(Search().m_code, Code::Module_Generic_NoInstance);
  ASSERT_TRUE(SignIn());
  const LogCapture log;
  EXPECT_FALSE(m_manager.MatchmakingModule()->StartMatchmaking(std::nullopt));
  EXPECT_EQ(Search("").m_code, Code::Module_Generic_NoInstance);
  EXPECT_EQ(Search("nonsense").m_code, Code::Module_Generic_NoInstance);
  EXPECT_EQ(log.Lines(),
            "ONLINE - [MatchmakingModule] - Cannot start matchmaking without matchmaking options\n"
            "ONLINE - [MatchmakingModule] - Cannot start matchmaking with unknown playlist: \n"
            "ONLINE - [MatchmakingModule] - Cannot start matchmaking with unknown playlist: nonsense\n");
  MatchmakingModule& module = *m_manager.MatchmakingModule();
  EXPECT_TRUE(module.StartMatchmaking(MatchmakingOptions("learning")));
  EXPECT_FALSE(module.StartMatchmaking(MatchmakingOptions("competitive")));
  EXPECT_EQ(module.LastMatchmakingOptions()->m_PlaylistId, "learning");
}

TEST_F(MatchmakingTest, ASearchCanBeCancelled) {
  ASSERT_TRUE(SignIn());
  MatchmakingModule& module = *m_manager.MatchmakingModule();
  EXPECT_FALSE(module.CancelMatchmaking());
  m_app.GetWorld().After(5, Bind(this, [&] { EXPECT_TRUE(module.CancelMatchmaking()); }));
  m_servers->m_result = {};
  EXPECT_EQ(Search().m_code, Code::Module_Matchmaking_Cancelled);
  EXPECT_FALSE(module.IsMatchmaking());
}

TEST_F(MatchmakingTest, ADeveloperChoosesTheMatchOfAPlaylistInDevelopment) {
  ASSERT_TRUE(SignIn());
  m_options.m_PlaylistId = "dev_local";
  EXPECT_EQ(Search("competitive").m_code, Code::Success);
  EXPECT_THAT(m_servers->m_orders[0], HasSubstr(R"("PlaylistId":"dev_local","Arena":"Map_Yard","Mode":"Domination")"));
  m_options.m_PlaylistGameMode = GameModeType::AITraining;
  m_options.m_PlaylistBotMode = BotSpawnMode::SingleEnemy;
  EXPECT_EQ(Search("competitive").m_code, Code::Success);
  EXPECT_THAT(m_servers->m_orders[1], HasSubstr(R"("Mode":"AITraining")"));
  EXPECT_THAT(m_servers->m_orders[1], HasSubstr(R"("Bots":"SingleEnemy")"));
}

TEST_F(MatchmakingTest, ALocalServerNeedsNoServices) {
  m_options.m_Key = "local";
  ASSERT_TRUE(SignIn());
  Found found = Search("");
  EXPECT_EQ(found.m_server->m_ServerIp, "0.0.0.0");
  EXPECT_EQ(found.m_server->m_ServerPort, 7777);
  EXPECT_NEAR(found.m_seconds, 2, 1.1);
  m_options.m_LocalServerIp = "10.0.0.1";
  m_options.m_LocalServerPort = 8;
  found = Search("");
  EXPECT_EQ(found.m_server->m_ServerIp, "10.0.0.1");
  EXPECT_EQ(found.m_server->m_ServerPort, 8);
  EXPECT_TRUE(m_servers->m_orders.empty());
}

TEST_F(MatchmakingTest, TheServicesChooseThePlaylistsByName) {
  m_services.Data().m_texts["SpaceGroups/tamsk-clientDefaultPlaylists"] =
      R"({"Tutorial": "b", "Learning": "nonsense", "Recovery": 7})";
  m_services.Data().m_texts["Get/Playlist"] = R"({"playlists": [
      {"identifier": "b", "gameType": "Ranked", "modes": [
          {"gameMode": "Domination", "botDifficulty": "Hard"},
          {"botMode": "FillTeams", "botDifficulty": "Hard", "alliedBotDifficulty": "Easy", "teamAssignmentMode": 2}]},
      {"identifier": "b"}, {"identifier": "Competitive", "unheard of": []}]})";
  ASSERT_TRUE(SignIn());
  const PlaylistModule& playlists = *m_manager.PlaylistModule();
  EXPECT_EQ(playlists.GetPlaylistName(PlaylistType::Tutorial), "b");
  EXPECT_EQ(playlists.GetPlaylistName(PlaylistType::Learning), "");
  EXPECT_EQ(playlists.GetPlaylistName(PlaylistType::Recovery), "");
  EXPECT_EQ(playlists.GetPlaylistName(PlaylistType::Competitive), "");
  const Playlist& first = *playlists.GetPlaylist("b");
  EXPECT_EQ(first.m_gameType, GameType::Ranked);
  EXPECT_EQ(first.m_modes.at(0).AlliedBotDifficulty(), BotDifficulty::Hard);
  EXPECT_EQ(first.m_modes.at(0).m_teamAssignmentMode, TeamAssignmentMode::Fill);
  EXPECT_EQ(first.m_modes.at(1).AlliedBotDifficulty(), BotDifficulty::Easy);
  EXPECT_EQ(first.m_modes.at(1).m_teamAssignmentMode, TeamAssignmentMode::Spread);
  EXPECT_THAT(WriteJson(first), HasSubstr(R"("teamAssignmentMode":2)"));
}

/// Uses real time, the stand-in's own thread, and a game server in a process of its own.
class RealTimeTest : public StandInTest {
protected:
  RealTimeTest() : StandInTest(0, std::make_shared<QorServices::GameServerProgram>(s_server)) {}
  static inline const std::vector<std::string> s_server = {"/bin/sh", "-c", "echo ready 4711; exec sleep 100"};
};

TEST_F(RealTimeTest, APlayerSignsInAndFindsAMatchThread) {
  ASSERT_TRUE(SignIn());
  const Found found = Search();
  EXPECT_EQ(found.m_code, Code::Success);
  EXPECT_EQ(found.m_server->m_ServerPort, 4711);
  EXPECT_TRUE(found.m_server->m_ViaNotification);
  SignOut();
}

}  // namespace
