#include "client/game/online/config/GeolocationModule.h"
#include "client/game/online/matchmaking/CorbelinModule.h"
#include "client/game/online/profile/StatsModule.h"
#include "client/game/online/social/KelvoFriendList.h"
#include "client/game/online/social/ModerationModule.h"
#include "client/game/online/social/MorvaneClubChallengesManager.h"
#include "client/game/online/social/NewsModule.h"
#include "tests/client/game/online/StandInTest.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::ElementsAre;

namespace {

class ModulesTest : public StandInTest {
protected:
  using Kind = QorServices::Fault::Kind;
  QorServices::StandInData& m_data = m_services.Data();
};

TEST_F(ModulesTest, AFailedLocationRequestKeepsTheLastLocationAndStopsNoSearch) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"CountryName": "US", "RegionName": "California"})", "us_california"},
      {R"({"CountryName": "FR"})", "fr_*"},
      {R"({"CountryName": "", "RegionName": "Nowhere"})", "fr_*"},
  };
  for (const auto& [response, location] : cases) {
    m_data.m_texts["Get/iplocation"] = response;
    ASSERT_TRUE(SignIn());
    EXPECT_EQ(GeolocationModule::Location(), location);
    EXPECT_EQ(Search().m_code, ZanterResult::Code::Success);
    SignOut();
  }
  m_options.m_LocationOverride = "eu";
  EXPECT_EQ(GeolocationModule::Location(), "eu");
}

TEST_F(ModulesTest, NewsAreRequestedAgainFiveMinutesAfterAFailure) {
  m_data.m_faults["SpaceNews"] = {.m_kind = Kind::Refused, .m_calls = 1};
  ASSERT_TRUE(SignIn());
  std::vector<int> received;
  m_manager.NewsModule()->EventNewsUpdated(
      Bind(this,
           [&](const std::vector<NewsModule::NewsItem>* news) { received.push_back(news ? int(news->size()) : -1); }),
      true);
  m_app.RunFrames(299 * 60);
  EXPECT_THAT(received, ElementsAre(-1));
  m_app.RunFrames(400 * 60);
  EXPECT_THAT(received, ElementsAre(-1, 2));
}

TEST_F(ModulesTest, EachModerationRequestHasOneResultUnlessThePlayerSignsOut) {
  ASSERT_TRUE(SignIn());
  std::vector<std::string> received;
  const auto receive = [&](const ModerationModule::Verdict& verdict) {
    received.push_back(verdict.Succeeded() ? verdict.Result().RedactedText : "failed");
  };
  m_manager.ModerationModule()->RequestModeration("a badword", receive);
  m_data.m_faults["Moderate"] = {Kind::Silent};
  m_manager.ModerationModule()->RequestModeration("Ann", receive);
  m_app.RunFrames(9 * 60);
  EXPECT_THAT(received, ElementsAre("a *******", "failed"));
  m_manager.ModerationModule()->RequestModeration("Ann", receive);
  SignOut();
  EXPECT_EQ(received.size(), 2u);
}

TEST_F(ModulesTest, StartsAndPlayTimeAreCounted) {
  ASSERT_TRUE(SignIn());
  EXPECT_EQ(m_manager.StatsModule()->Stats().m_GameStartCount, 4);
  m_app.RunFrames(70);
  SignOut();
  EXPECT_THAT(m_app.GetFiles().Read(QorServices::StandIn::EventsFile).m_bytes, testing::HasSubstr(R"({"seconds":60})"));
  m_data.m_texts["Get/stats"] = R"({"stats": {"Playtime": {"Value": "long"}}})";
  ASSERT_TRUE(SignIn());
  EXPECT_EQ(m_manager.StatsModule()->Stats().m_GameStartCount, 1);
  EXPECT_LT(m_manager.StatsModule()->Stats().m_PlaytimeSeconds, 1);

  m_manager.m_client.m_inactiveSeconds = [] { return StatsModule::IdleSeconds; };
  const double played = m_manager.StatsModule()->Stats().m_PlaytimeSeconds;
  m_app.RunFrames(70);
  EXPECT_EQ(m_manager.StatsModule()->Stats().m_PlaytimeSeconds, played);
}

TEST_F(ModulesTest, TheClubWelcomesANewPlayerOnce) {
  ASSERT_TRUE(SignIn());
  std::vector<std::string> completed;
  for (int start = 0; start < 2; ++start) {
    MorvaneClubChallengesManager club(m_app.GetWorld());
    club.ChallengeCompleted.Add(
        Bind(this, [&](const MorvaneClubChallengesManager::Challenge* each) { completed.push_back(each->m_Id); }));
    club.WelcomeCheck();
    club.WelcomeCheck();
    m_app.RunFrames(30);
    EXPECT_EQ(club.IsChallengeCompleted("1100"), start == 1);
  }
  EXPECT_THAT(completed, ElementsAre("1100"));
  MorvaneClubChallengesManager(m_app.GetWorld()).WelcomeCheck();
  m_app.RunFrames(30);
  EXPECT_EQ(m_app.GetWorld().CountRoutines(), 0);
}

TEST(GameSessionTest, ContainsTheTeamOfEachPlayer) {
  const std::string order =
      R"({"playlistID": "dev_a", "metadata": {"annotation": {"devGameMode": "domination", "devBotMode": "?"}},
      "teams": {"0": {"playerTicketDescriptors": [{"playerID": "ann"}]}, "2": {"playerTicketDescriptors": [{"playerID": "bob"}]}}})";
  const CorbelinModule::GameSession hosted({"10.0.0.1", 7, order}, false);
  EXPECT_EQ(hosted.PlayerCount(), 2);
  EXPECT_EQ(hosted.GetPlayerTeam("bob"), 2);
  EXPECT_EQ(hosted.GetPlayerTeam("eve"), std::nullopt);
  EXPECT_EQ(hosted.m_Properties->m_Metadata.m_annotation->DevGameMode(), GameModeType::Domination);
  EXPECT_EQ(hosted.m_Properties->m_Metadata.m_annotation->DevBotMode(), BotSpawnMode::Disabled);
  EXPECT_FALSE(CorbelinModule::GameSession({"", 7, order}, true).m_Properties);
  EXPECT_EQ(CorbelinModule::GameSession({"", 7, "", {{"gameProperties", order}}}, true).PlayerCount(), 2);
}

TEST(KelvoFriendListTest, UpdatesAreInTheListAndTheMap) {
  const uint8_t data[] = {1, 2};
  const KelvoWrapper::GameSession session{7, data, 2};
  const KelvoWrapper::Presence playing{KelvoWrapper::PresenceStatus::InGame, "", {}, &session};
  const KelvoWrapper::Friend ann{.AccountId = "a", .Nickname = "Ann", .Blacklisted = 2}, bob{.AccountId = "b"};
  KelvoFriendList list(std::array{ann, bob});
  EXPECT_FALSE(list.Friends()[0].IsOnline() || list.Friends()[0].m_IsBlackListed);
  list.OnFriendUpdatedEvent(ann, {.AccountId = "a", .Presence = &playing});
  EXPECT_THAT(list.FriendsByAccountId().at("a")->m_Presence.m_GameSession->m_Data, ElementsAre(1, 2));
  EXPECT_THROW(list.UpdateFrom(std::array{bob, bob}), std::invalid_argument);
  EXPECT_EQ(list.FriendsByAccountId().at("b"), &list.Friends()[1]);
}

}  // namespace
