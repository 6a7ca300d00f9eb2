#include "client/game/match/ending/PostMatchManager.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/ui/flow/postmatch/PostMatchLobby.h"
#include "client/ui/flow/postmatch/UIControllerPostMatch.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"
#include "engine/device/Device.h"
#include "engine/render/Texture.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/screens/ScreensFixture.h"

namespace {

/// The player, Ann and a bot, with a server that has stayed.
class LobbyTest : public ScreensFixture {
protected:
  LobbyTest() {
    for (const std::string& id : {OnlineUtils::ProfileId(), std::string("ann"), std::string()}) {
      const auto player = std::make_shared<SpawnInfoMessageData>();
      player->m_profileID = id;
      player->m_isReplacementBot = id.empty();
      Main::Instance->DataManager().m_lastServerArenaStartConfig.m_playerSpawnInfos.push_back(player);
    }
    m_controller.OnEnterPostMatch();
  }
  void Open() {
    m_screens.OpenScreen(ScreenType::PostMatchLobby);
    Settle();
    m_page = &m_screens.GetScreenByType(ScreenType::PostMatchLobby)->GetNode();
  }
  Button& Card(size_t index) { return *m_page->Child("cards")->Children().at(index)->Find<Button>(); }
  std::string Awards(size_t card) {
    std::string texts;
    for (const auto& line : Card(card).GetNode().Child("awards")->FindAll<Label>(In::Children, With::ActiveOnly)) {
      texts += line->Text() + ";";
    }
    return texts;
  }

  PostMatchManager& m_manager = Main::Instance->CreatePostMatchManager();
  UIControllerPostMatch& m_controller = *UIManager::Get().GetUiController<UIControllerPostMatch>();
};

TEST_F(LobbyTest, HonorsWaitForTheLobbyAndUnknownOnesAreIgnored) {
  m_manager.PlayerReceivedHonorReward.Raise("ann", HonorRewardType::TeamSpirit);
  m_manager.PlayerReceivedHonorReward.Raise("ann", HonorRewardType::Style);
  Open();
  for (const char* id : {"ann", "nobody", ""})
    m_manager.PlayerReceivedHonorReward.Raise(id, HonorRewardType::Leadership);
  m_manager.PlayerReceivedHonorReward.Raise("ann", HonorRewardType(9));
  EXPECT_EQ(Awards(1), "Style;Leadership;");
  EXPECT_EQ(Awards(0) + Awards(2), "");
}

TEST_F(LobbyTest, APlayerHonorsOneOtherAndVotesOnce) {
  Open();
  EXPECT_FALSE(Card(0).IsUsable());
  Card(2).Click();
  Play("+ see Fair play\n+0.3 Enter tap");
  EXPECT_THAT(m_log.Lines(), HasSubstr("player is a BOT"));
  EXPECT_FALSE(Card(1).IsUsable());

  Play("+ click btnStayAsGroup");
  EXPECT_FALSE(At<Button>("online/btnStayAsGroup").IsUsable());
  EXPECT_TRUE(m_client.Shows("0/3"));
  for (const bool vote : {true, false, true}) m_manager.PlayerVotedContinueAsGroup.Raise("ann", vote);
  Settle();
  EXPECT_TRUE(m_client.Shows("2/3"));
}

TEST_F(LobbyTest, WithoutTheServerNothingIsSentOrOffered) {
  Open();
  Main::Instance->DestroyPostMatchManager();
  Card(1).Click();
  Play("+ see Fair play\n+0.3 Enter tap\n+0.4 click btnStayAsGroup");
  EXPECT_EQ(m_controller.VoteStayAsAGroup(true).ResultCode(), ZanterResult::Code::Generic_Error);

  m_screens.DestroyAllScreens(false, false);
  Open();
  EXPECT_FALSE(m_client.Shows("0/3"));
  EXPECT_FALSE(Card(1).IsUsable());
  EXPECT_FALSE(Card(0).m_locked) << "the player's own card looks like all others";
}

TEST_F(LobbyTest, ThePlayersKeepTheirShapeWhenTheWindowChangesIts) {
  Open();
  m_client.GetDevice().SetScreen({800, 600}, false);
  m_client.RunFrames(2);
  const Texture& players = *At<Image>("players").m_texture;
  EXPECT_EQ((ScreenSize{players.Width(), players.Height()}), (ScreenSize{800, 600}));
}

TEST_F(LobbyTest, WaitingForTheServicesRecordEndsOnce) {
  int updates = 0;
  m_controller.OnDataUpdated.Add(Bind(this, [&] { ++updates; }));
  m_client.RunFrames(29 * 60);
  EXPECT_FALSE(m_controller.TimedOut());
  m_client.RunFrames(3 * 60);
  EXPECT_TRUE(m_controller.TimedOut());
  EXPECT_EQ(updates, 1);
}

}  // namespace
