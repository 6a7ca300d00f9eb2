#include "client/flow/client/ClientFlow.h"
#include "tests/scenarios/LocalMatch.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <sstream>

namespace {

TEST(MatchAnalyticsTest, AMatchIsReportedFromTheSearchToItsEndAndNoPasswordIs) {
  LocalMatch match(
      {.m_arguments = {"-local", "-clientautostartmatch", "-skiponboarding", "-proxypassword", "hunter2"}});
  const Zanter::ClientFlow& flow = Zanter::Main::Instance->ClientFlow();
  ASSERT_TRUE(match.RunUntil([&] { return flow.IsInMatch(); }));
  ASSERT_TRUE(match.RunUntil([&] { return !flow.IsInMatch(); }));

  const std::string file = match.m_client.GetFiles().Read(QorServices::StandIn::EventsFile).m_bytes;
  EXPECT_THAT(file, testing::Not(testing::HasSubstr("hunter2")));
  std::vector<std::string> names;
  std::map<std::string, nlohmann::json> last;
  std::istringstream lines(file);
  for (std::string line; std::getline(lines, line);) {
    const auto event = nlohmann::json::parse(line);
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
  EXPECT_GT(last["playermatch.tech"].value("fpsavg", 0.0), 50);  // frames are steps of 1/60 s
  EXPECT_GT(last["heartbeat.tech"].value("ram_mb_engine_used", 0.0), 1);
}

}  // namespace
