#include "client/game/flow/client/ClientFlow.h"
#include "tests/scenarios/duel/Duel.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <sstream>

namespace {

std::vector<nlohmann::json> EventsOf(LocalMatch& match) {
  std::vector<nlohmann::json> events;
  std::istringstream lines(match.m_client.GetFiles().Read(QorServices::StandIn::EventsFile).m_bytes);
  for (std::string line; std::getline(lines, line);) events.push_back(nlohmann::json::parse(line));
  return events;
}

/// Returns the data of the last event with this name, or an empty object if there is none.
nlohmann::json DataOfLast(LocalMatch& match, std::string_view name) {
  nlohmann::json data = nlohmann::json::object();
  for (const nlohmann::json& event : EventsOf(match)) {
    if (event["name"] == name) data = event["data"];
  }
  return data;
}

TEST(MatchAnalyticsTest, AMatchIsReportedFromTheSearchToItsEndWithoutPasswords) {
  LocalMatch match(
      {.m_arguments = {"-local", "-clientautostartmatch", "-skiponboarding", "-proxypassword", "hunter2"}});
  const Zanter::ClientFlow& flow = Zanter::Main::Instance->ClientFlow();
  ASSERT_TRUE(match.RunUntil([&] { return flow.IsInMatch(); }));
  ASSERT_TRUE(match.RunUntil([&] { return !flow.IsInMatch(); }));

  const std::string file = match.m_client.GetFiles().Read(QorServices::StandIn::EventsFile).m_bytes;
  EXPECT_THAT(file, testing::Not(testing::HasSubstr("hunter2")));
  std::vector<std::string> names;
  std::map<std::string, nlohmann::json> last;
  for (const nlohmann::json& event : EventsOf(match)) {
    const std::string name = event["name"];
    last[name] = event["data"];
    if (!name.starts_with("heartbeat") && name != "player.menu") names.push_back(name);
  }
  EXPECT_THAT(names, testing::ElementsAre("game.start", "player.start", "player.mobile.marketing", "game.localization",
                                          "context.start.matchmaking", "context.stop.matchmaking", "player.worldload",
                                          "context.start.playermatch", "context.stop.playermatch", "playermatch.tech"));
  EXPECT_THAT(last["game.start"].value("commandline", ""), testing::HasSubstr("-skiponboarding"));
  EXPECT_EQ(last["context.start.playermatch"]["mapid"], "Map_Yard");
  EXPECT_EQ(last["context.stop.playermatch"]["stopreason"], "Completed");
  EXPECT_GT(last["playermatch.tech"].value("fpsavg", 0.0), 50);  // each frame takes 1/60 s
  EXPECT_GT(last["heartbeat.tech"].value("ram_mb_engine_used", 0.0), 1);
  EXPECT_GT(last["playermatch.tech"].value("pinglowbracket", 0), 0);
  EXPECT_EQ(last["playermatch.tech"]["pingmidlowbracket"], 0);
}

TEST(MatchAnalyticsTest, TheReportContainsActionsPingAndScore) {
  Duel duel({}, 1, 30);
  duel.TameFoe();
  duel.Place(duel.m_server->Scores().Zones().front().Rules().GetNode().Position(), 0,
             duel.Foe().Pawn().GetNode().Position());
  for (int i = 0; i < 7; ++i) duel.Tap(Controls::Button("E"), 1.5);
  for (int i = 0; i < 3; ++i) duel.Tap(Controls::Button("Space"), 2);
  ASSERT_TRUE(duel.RunUntil([] { return !Zanter::Main::Instance->ClientFlow().IsInMatch(); }));
  duel.Run(1);

  const nlohmann::json actions = DataOfLast(duel, "heartbeat.gameplay");
  EXPECT_EQ(actions.value("attack", 0), 7);
  EXPECT_EQ(actions.value("dodge", 0), 3);
  // The ping is 80 ms plus the frame times of client and server.
  const nlohmann::json tech = DataOfLast(duel, "playermatch.tech");
  EXPECT_EQ(tech["pinglowbracket"], 0);
  EXPECT_GT(tech.value("pingmidlowbracket", 0) + tech.value("pingmidhighbracket", 0), 0);

  const nlohmann::json end = DataOfLast(duel, "context.stop.playermatch");
  const Zanter::GameModeScoreboard& scores = duel.m_server->Scores().m_token.m_Scoreboard;
  const int32_t ownScore = scores.GetPlayerScore(0, duel.Player().Id(), Zanter::ScoreTypes::TotalScore);
  ASSERT_GT(ownScore, 0);
  EXPECT_EQ(end["ptTotal"], ownScore);
  EXPECT_EQ(end["areacntrl"], 1);
  EXPECT_EQ(end["teamid"], "0");
  const nlohmann::json start = DataOfLast(duel, "context.start.playermatch");
  EXPECT_EQ(start["teamid"], "0");
  EXPECT_EQ(start["character"], "SwordAndShield");
  for (uint8_t team = 0; team < scores.GetTeamCount(); ++team) {
    EXPECT_THAT(
        end.value(Engine::Format("team{0}score", team), ""),
        testing::StartsWith(Engine::Format("total:{0};", scores.GetTeamScore(team, Zanter::ScoreTypes::TotalScore))));
  }
}

TEST(MatchAnalyticsTest, AMatchAlsoEndsWhenTheIdlePlayerIsSignedOut) {
  LocalMatch match({.m_arguments = {"-local", "-clientautostartmatch", "-skiponboarding"}});
  Zanter::ClientFlow& flow = Zanter::Main::Instance->ClientFlow();
  ASSERT_TRUE(match.RunUntil([&] { return flow.IsInMatch(); }));
  flow.RequestReboot(Zanter::ClientFlow::BootingContext::Afk);
  ASSERT_TRUE(match.RunUntil([&] { return !flow.IsInMatch(); }));
  EXPECT_EQ(DataOfLast(match, "context.stop.playermatch")["stopreason"], "Afk");
  EXPECT_EQ(DataOfLast(match, "playermatch.tech")["stopreason"], "Afk");
}

}  // namespace
