#include "base/utils/TransformDeepChildExtension.h"
#include "client/game/customization/dressing/PlayerModelLoader.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/match/ending/PostMatchManager.h"
#include "client/game/pawn/animation/PlayerModelPostProcess.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/scenes/Loader.h"
#include "client/ui/flow/postmatch/EndMatch.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/hud/modes/ScoreDisplays.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/text/Label.h"
#include "engine/data/Picture.h"
#include "engine/device/Device.h"
#include "shared/input/InputActionIds.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/LocalMatch.h"

#include <set>

using namespace Zanter;

namespace {

class InAndAfterMatchTest : public testing::Test {
protected:
  void SetUp() override {
    ASSERT_TRUE(m_match.RunUntil([&] { return m_flow.IsIdle(); }));
    Main::Instance->UIManager().m_isUnattended = false;
    ASSERT_TRUE(m_flow.LaunchStandardMatchmaking());
    ASSERT_TRUE(Opens(ScreenType::Hud));
  }

  bool Opens(ScreenType type) {
    const auto takesInput = [&] { return Group::TakesInput(m_screens.GetScreenByType(type)->GetNode()); };
    return m_match.RunUntil([&] { return m_screens.IsScreenOpen(type) && takesInput(); }, 90);
  }
  void Pass(ScreenType type) {
    ASSERT_TRUE(Opens(type)) << NameOf(type);
    ASSERT_TRUE(m_match.m_client.Click("btnContinue")) << NameOf(type);
  }
  /// Goes back twice: the loading screen still covers the match at first.
  void OpenMenu() {
    m_screens.GetScreenByType(ScreenType::Hud)->Back();
    ASSERT_TRUE(m_match.RunUntil([&] { return !m_screens.GetScreenByType(ScreenType::Loading); }));
    EXPECT_FALSE(m_screens.IsScreenOpen(ScreenType::Options));
    m_screens.GetScreenByType(ScreenType::Hud)->Back();
    ASSERT_TRUE(Opens(ScreenType::Options));
  }
  bool SkaterTakesKeys() {
    return m_match.m_client.GetWorld().Get<Input>()->FindBinding(InputActionIds::Dodge, ControllerKind::Keyboard);
  }

  LocalMatch m_match{{.m_arguments = {"-afk", "-skiponboarding"}}};
  ClientFlow& m_flow = Main::Instance->ClientFlow();
  ScreenManager& m_screens = *ScreenManager::Get();
};

TEST_F(InAndAfterMatchTest, ALevelsUnlockIsCelebratedOnceAndTheScreensLeaveNothingBehind) {
  using enum ScreenType;
  Main::Instance->PlayerStatsTracker().AddTrophyPoints(299);  // any reward now reaches the next level
  for (const ScreenType type : {PostMatchPodium, PostMatchScoreboard, PostMatchResults, PostMatchLobby}) Pass(type);
  ASSERT_TRUE(Opens(GenericUnlockReward));
  EXPECT_TRUE(m_match.m_client.Shows("Archer unlocked"));
  Pass(GenericUnlockReward);
  ASSERT_TRUE(Opens(HeroOverview));
  m_screens.GetScreenByType(HeroOverview)->Back();
  ASSERT_TRUE(m_match.RunUntil([&] { return m_flow.IsIdle() && !Main::Instance->Loader()->EndMatch(); }, 5));
  EXPECT_TRUE(Main::Instance->PlayerModelLoader().PlayerModels().empty());

  ASSERT_TRUE(Opens(MainMenu));
  m_match.Serve();
  ASSERT_TRUE(m_flow.LaunchStandardMatchmaking());
  for (const ScreenType type : {PostMatchPodium, PostMatchScoreboard, PostMatchResults, PostMatchLobby}) Pass(type);
  EXPECT_TRUE(Opens(MainMenu));
}

TEST_F(InAndAfterMatchTest, OnlyWinnersStandOnThePodiumAndAllInTheLobbyEachInTheirOwnOutfit) {
  const auto& models = Main::Instance->PlayerModelLoader().PlayerModels();
  ASSERT_TRUE(m_match.RunUntil([&] { return m_flow.IsEndingMatch(); }, 90));
  Main::Instance->DataManager().m_LastEndMatchResults.m_ListOfWinningTeams = {1};
  ASSERT_TRUE(Opens(ScreenType::PostMatchPodium));
  m_match.Run(2);
  EXPECT_TRUE(m_match.m_client.Shows("Your team: Defeat"));
  std::set<std::vector<std::string>> outfits;
  for (const MatchPlayerModelData& model : models) {
    const SpawnInfoMessageData& player = *model.m_playerSpawnInfo;
    EXPECT_EQ(model.m_playerModel->IsActive(), player.m_team == 1) << player.m_name;
    EXPECT_EQ(m_match.m_client.Shows(player.m_name), player.m_team == 1) << player.m_name;
    const Ref<Node> hand = TransformDeepChildExtension::FindDeepChild(*model.m_playerModel, "RightWeapon");
    EXPECT_EQ(hand && !hand->Children().empty(), player.m_team == 1) << player.m_name << " holds a weapon";
    if (!player.m_isReplacementBot) continue;
    EXPECT_TRUE(outfits.insert(player.GetCustoIds()).second && !player.m_presets.empty()) << player.m_name;
  }

  using enum ScreenType;
  Main::Instance->DataManager().m_LastEndMatchResults.m_ListOfScores = {3, 7, 7};
  Pass(PostMatchPodium);
  ASSERT_TRUE(Opens(PostMatchScoreboard));
  std::string ranks;
  for (const auto& team : m_screens.GetScreenByType(PostMatchScoreboard)->GetNode().FindAll<TeamScoreDisplay>()) {
    ranks += team->GetNode().Child("rank")->Find<Label>()->PlainText();
  }
  EXPECT_EQ(ranks, "123");  // also for the two teams with the same score
  for (const ScreenType type : {PostMatchScoreboard, PostMatchResults}) Pass(type);
  ASSERT_TRUE(Opens(PostMatchLobby));
  const float middle = Main::Instance->Loader()->EndMatch()->GetNode().Child("Lobby/Row")->Position().x;
  const float first = models.front().m_playerModel->Position().x, last = models.back().m_playerModel->Position().x;
  EXPECT_LT(first, last);
  EXPECT_NEAR((first + last) / 2, middle, 0.001);
}

TEST_F(InAndAfterMatchTest, StoredModelsLoseWhatNeedsTheArenaButThoseOfOtherBotsAreLeftAlone) {
  ASSERT_TRUE(m_match.RunUntil([] { return LocalMatch::LocalPawn() != nullptr; }));
  const auto& models = Main::Instance->PlayerModelLoader().PlayerModels();
  Main::Instance->DataManager().m_lastServerArenaStartConfig.m_playerSpawnInfos.back()->m_isReplacementBot = false;
  for (const MatchPlayerModelData& model : models) model.m_playerModel->Add<PlayerModelPostProcess>();
  PostMatchManager::StorePlayersModels(Main::Instance->PlayerModelLoader());
  m_match.Frame();
  for (const MatchPlayerModelData& model : models) {
    EXPECT_EQ(bool(model.m_playerModel->Find<PlayerModelPostProcess>()), &model == &models.back());
  }
}

TEST_F(InAndAfterMatchTest, LeavingIsAskedAboutAndMayBeDeclined) {
  OpenMenu();
  for (const char* answer : {"btnRefuse", "btnConfirm"}) {
    ASSERT_TRUE(Opens(ScreenType::Options) && m_match.m_client.Click("btnMore"));
    ASSERT_TRUE(Opens(ScreenType::Control));
    ASSERT_TRUE(m_flow.IsInMatch() && m_match.m_client.Click("btnQuit") && Opens(ScreenType::Generic));
    ASSERT_TRUE(m_match.m_client.Click(answer));
    if (m_match.Run(0.3); m_screens.IsScreenOpen(ScreenType::Control)) m_match.m_client.Click("Control/btnBack");
  }
  EXPECT_TRUE(Opens(ScreenType::MainMenu));
  EXPECT_TRUE(SkaterTakesKeys());
}

TEST_F(InAndAfterMatchTest, TheMatchMenuBlocksTheSkatersInputUntilTheMatchEnds) {
  OpenMenu();
  EXPECT_FALSE(SkaterTakesKeys());
  m_screens.OpenScreen(ScreenType::Control);
  m_screens.CloseScreen(ScreenType::Control);
  m_match.Run(0.5);
  EXPECT_FALSE(SkaterTakesKeys());  // the first menu is still open
  m_screens.OpenScreen(ScreenType::Control);
  ASSERT_TRUE(Opens(ScreenType::PostMatchPodium));
  EXPECT_TRUE(SkaterTakesKeys());
}

class NoFrameIsBlackTest : public testing::Test {
protected:
  void Join(Server::Pace pace) {
    Server::MatchOrder order = LocalMatch::Order();
    order.m_Pace = pace;
    m_match.Serve(order);
    m_match.m_client.GetDevice().SetScreen({160, 90}, false);
    ASSERT_TRUE(m_match.RunUntil([&] { return m_flow.IsIdle(); }));
    Main::Instance->UIManager().m_isUnattended = false;
    ASSERT_TRUE(m_flow.LaunchStandardMatchmaking() && m_match.RunUntil([&] { return m_flow.IsInMatch(); }));
  }
  void ExpectPicturesUntil(ScreenType next) {
    for (int frame = 0; frame < 15; ++frame) {
      m_match.Frame();
      const auto picture = m_renderer.Capture();
      const auto isBright = [](auto value) { return int(value) > 60 && int(value) < 255; };  // 255 is alpha
      EXPECT_GT(std::ranges::count_if(picture->m_pixels, isBright), 10000) << frame;
    }
    EXPECT_TRUE(ScreenManager::Get()->IsScreenOpen(next));
  }

  LocalMatch m_match{{.m_arguments = {"-afk", "-skiponboarding"}, .m_draws = true}};
  Engine::Renderer& m_renderer = Engine::Renderer::Of(m_match.m_client.GetWorld());
  ClientFlow& m_flow = Main::Instance->ClientFlow();
};

TEST_F(NoFrameIsBlackTest, AfterLeavingAMatch) {
  Join(Server::Pace::Test);
  m_match.Run(3);
  m_renderer.m_drawsOnDemand = false;
  m_match.Frame();
  m_flow.LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit);
  ExpectPicturesUntil(ScreenType::MainMenu);
}

TEST_F(NoFrameIsBlackTest, BetweenAMatchAndThePodium) {
  Join(Server::Pace::Rush);
  const auto isOver = [&, frame = 0]() mutable {
    m_renderer.m_drawsOnDemand = ++frame % 10;  // drawing all frames would take too long
    return m_flow.IsAfterMatch();
  };
  ASSERT_TRUE(m_match.RunUntil(isOver));
  m_renderer.m_drawsOnDemand = false;
  ExpectPicturesUntil(ScreenType::PostMatchPodium);
}

}  // namespace
