#include "base/events/UIEvents.h"
#include "base/utils/TransformDeepChildExtension.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/online/social/GroupModule.h"
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/flow/manager/MenuFlow.h"
#include "client/ui/flow/models/ProgressionDataManager.h"
#include "client/ui/flow/models/QorServicesUIDataManager.h"
#include "client/ui/flow/models/WeaponSelectionUIDataManager.h"
#include "client/ui/flow/screens/ScreenStart.h"
#include "client/ui/flow/screens/ScreenVideo.h"
#include "client/ui/flow/social/UiInvitePrompt.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/onboarding/Player.h"

#include <unistd.h>

namespace {

using enum ScreenType;

/// A player in the main menu.
class NoDeadEndTest : public testing::Test {
protected:
  void SetUp() override { ASSERT_TRUE(m_player.Sees(MainMenu)); }

  void Search() {
    ASSERT_TRUE(m_player.Presses(MainMenu, "btnPlay"));
    ASSERT_TRUE(m_player.Presses(CharacterSelection, "btnReady"));
  }
  void Play() {
    Search();
    ASSERT_TRUE(m_player.m_match.RunUntil([] { return Player::IsOpen(Hud) && !Player::IsOpen(ScreenType::Loading); }));
  }
  void ConfirmError(ZanterResult::Code code) {
    ASSERT_TRUE(m_player.Sees(ZanterResultError, 60));
    EXPECT_EQ(Player::Flow().GetErrorInfo().Error().ResultCode(), code);
    EXPECT_TRUE(m_player.Reads(LocalizationDB::Localize(ZanterResult::GetTevraId(code))));
    ASSERT_TRUE(m_player.Presses(ZanterResultError, "btnDismiss"));
  }
  void ExpectAWorkingMenu() {
    EXPECT_TRUE(m_player.Presses(MainMenu, "btnPlay"));
    EXPECT_TRUE(m_player.Sees(CharacterSelection));
  }

  Player m_player{Player::Hand::Mouse, {.m_arguments = {"-skiponboarding"}}};
  ScreenManager& m_screens = *ScreenManager::Get();
};

TEST_F(NoDeadEndTest, ARefusedSearch) {
  m_player.Services().m_faults["StartMatchmaking"] = {.m_kind = QorServices::Fault::Kind::Refused};
  Search();
  ConfirmError(ZanterResult::Code::Module_Matchmaking_StartFailed);
  ExpectAWorkingMenu();
}

TEST_F(NoDeadEndTest, ASearchIsCancelledByHoldingBackButNotByAShorterPress) {
  m_player.m_match.m_client.m_servers->m_result.reset();
  Search();
  m_player.Does("+ see Finding a match\n+ Escape down\n+2.8 Escape up\n+1 Escape down\n+2.8 Escape up");
  EXPECT_TRUE(Player::Flow().IsMatchmaking());
  m_player.Does("+ Escape down\n+4 Escape up\n+0.5 mouse 0 0");
  EXPECT_FALSE(Player::IsOpen(ScreenType::Loading) || m_player.Reads("Finding a match"));
  ASSERT_TRUE(m_player.Presses(CharacterSelection, "btnReady"));  // releasing the key didn't count as pressing Back
  EXPECT_TRUE(Player::Flow().IsMatchmaking());
}

TEST_F(NoDeadEndTest, AWrongPasswordIsNotTriedAgainUnasked) {
  const Ref<QorServicesUIDataManager> form = UIManager::Get().QorServicesUIDataManager();
  form->SetKelvoUserName("ada@example.org");
  for (const char* password : {"right", "wrong"}) {  // the first sign-in creates the account
    ASSERT_TRUE(m_player.Sees(MainMenu));
    form->SetKelvoPassword(password);
    ASSERT_TRUE(Player::Flow().RequestLogout());
    ASSERT_TRUE(m_player.m_match.RunUntil([] { return Player::Flow().IsLoggingIn(); }));
  }
  m_player.m_match.Run(10);
  EXPECT_EQ(Player::Flow().CurrentStateName(), "StateError");
  EXPECT_EQ(form->ConnectionStatusText(), "Couldn't sign in");
  form->SetKelvoPassword("right");
  ConfirmError(ZanterResult::Code::Module_Qorservices_InitSessionCreationFailed);
  ExpectAWorkingMenu();
}

TEST(LaunchAccountTest, AWrongPasswordNeverLeadsToAnotherAccount) {
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / Format("account-{0}", ::getpid());
  for (const std::string password : {"right", "wrong"}) {  // the first sign-in creates the account
    Player player(Player::Hand::Mouse,
                  {.m_arguments = {"-skiponboarding", "-username", "ada@example.org", "-userpassword", password},
                   .m_data = folder});
    if (password == "wrong") { EXPECT_TRUE(player.Presses(ZanterResultError, "btnDismiss")); }
    EXPECT_TRUE(player.Sees(password == "wrong" ? ZanterResultError : MainMenu));
    EXPECT_EQ(Player::Flow().Email(), "ada@example.org");
  }
  std::filesystem::remove_all(folder);
}

TEST_F(NoDeadEndTest, TheReasonForASignOutStaysOpenUntilItIsConfirmed) {
  for (const auto& [context, word] : {std::pair(ClientFlow::BootingContext::Maintenance, "Maintenance"),
                                      std::pair(ClientFlow::BootingContext::Afk, "away for too long")}) {
    Player::Flow().RequestReboot(context);
    m_player.m_match.Run(5);
    EXPECT_TRUE(m_player.Reads(word));
    ASSERT_TRUE(m_player.Presses(Generic, "btnConfirm"));
    ASSERT_TRUE(m_player.Sees(MainMenu));
  }
  Player::Flow().MaintenanceMessage.Raise("Closed at noon");
  ASSERT_TRUE(m_player.Sees(Generic));
  EXPECT_TRUE(m_player.Reads("Closed at noon"));
  ASSERT_TRUE(m_player.Presses(Generic, "btnConfirm"));
  ExpectAWorkingMenu();
}

/// Signing out takes some time, because the services don't answer.
TEST_F(NoDeadEndTest, NoMenuOpensWhileSigningOut) {
  Play();
  m_player.Services().m_faults["DeleteSession"] = {.m_kind = QorServices::Fault::Kind::Silent};
  Player::Flow().RequestReboot(ClientFlow::BootingContext::Afk);
  const auto isOut = [&] {
    EXPECT_FALSE(Player::IsOpen(MainMenu));
    return Player::Flow().IsLoggedOut();
  };
  ASSERT_TRUE(m_player.m_match.RunUntil(isOut, 10));
  ASSERT_TRUE(m_player.Presses(Generic, "btnConfirm"));
  ExpectAWorkingMenu();
}

TEST_F(NoDeadEndTest, PlayersWhoCannotSignInCanQuit) {
  QorServices::Fault& fault = m_player.Services().m_faults["CreateSession"];
  fault.m_kind = QorServices::Fault::Kind::Silent;
  ASSERT_TRUE(Player::Flow().RequestLogout());
  ASSERT_TRUE(m_player.m_match.RunUntil([] { return Player::Flow().IsLoggingIn(); }));
  m_player.Does("+ Escape tap");
  ASSERT_TRUE(m_player.Presses(PopupModalConfirmation, "btnDecline"));
  fault.m_kind = QorServices::Fault::Kind::Refused;
  ASSERT_TRUE(m_player.Presses(ZanterResultError, "btnDismiss"));  // signs in again
  ASSERT_TRUE(m_player.Presses(ZanterResultError, "btnQuit"));
  EXPECT_TRUE(m_player.m_match.RunUntil([&] { return m_player.m_match.m_client.IsQuitting(); }, 10));
}

TEST_F(NoDeadEndTest, TheSurveyAlsoFollowsAMatchThatUnlocksSomething) {
  PlayerStatsTracker& tracker = Main::Instance->PlayerStatsTracker();
  tracker.AddTrophyPoints(1499);
  for (const UnlockData* unlock; tracker.UnlockTracker().TryGetNextUnlockData(unlock);) {}
  Server::MatchOrder order = LocalMatch::Order();
  order.m_SessionId = "the last match";
  m_player.m_match.Serve(order);
  Play();
  ASSERT_TRUE(m_player.m_match.RunUntil([] { return Player::IsOpen(PostMatchPodium); }));
  m_player.Does("+ PadA tap\n+0.4 PadA tap");  // the player still dodges
  for (const ScreenType screen :
       {PostMatchPodium, PostMatchScoreboard, PostMatchResults, PostMatchLobby, GenericUnlockReward, HeroOverview}) {
    ASSERT_TRUE(m_player.Sees(screen, 60));
    ASSERT_TRUE(m_player.Presses(screen, "btnContinue"));
  }
  EXPECT_TRUE(m_player.Sees(Survey));
}

TEST_F(NoDeadEndTest, ALostConnection) {
  Play();
  m_player.m_match.m_server->Trigger("silence");
  ASSERT_TRUE(m_player.m_match.RunUntil([] { return Player::IsOpen(ZanterResultError); }));
  m_player.Does("+ PadA tap\n+0.4 PadB tap");  // the player is still fighting
  ConfirmError(ZanterResult::Code::NetworkFlow_Disconnected_Timeout);
  ExpectAWorkingMenu();
}

TEST_F(NoDeadEndTest, ALeftMatch) {
  Play();
  m_player.Does("+ Escape tap");
  ASSERT_TRUE(m_player.Presses(Options, "btnMore"));
  ASSERT_TRUE(m_player.Presses(Control, "btnGeneral"));
  ASSERT_TRUE(m_player.Sees(Options));
  EXPECT_FALSE(Player::IsOpen(Control));
  ASSERT_TRUE(m_player.Presses(Player::IsOpen(Options) ? "btnLeaveMatch" : "btnQuit"));
  ASSERT_TRUE(m_player.Presses(Player::IsOpen(Generic) ? "btnConfirm" : "btnAccept"));
  ExpectAWorkingMenu();
  EXPECT_EQ(m_player.m_errors, "");
}

// The menu flow, and the screens around it

using MenuFlowTest = NoDeadEndTest;

TEST_F(MenuFlowTest, TheLatestRequestWinsAndARefusedOneIsDropped) {
  MenuFlow& flow = UIManager::Get().MenuFlow();
  EXPECT_FALSE(flow.CanGoToScreen(MainMenu) || flow.CanGoToScreen(Hud));
  m_player.m_match.m_client.m_servers->m_result.reset();
  ASSERT_TRUE(Player::Flow().LaunchStandardMatchmaking());
  m_player.m_match.Run(0.5);
  flow.GoToScreen(LoadingMenu);
  flow.GoToScreen(PlayMenu);
  m_player.m_match.Run(0.5);
  ASSERT_TRUE(Player::Flow().CancelLaunch());
  m_player.m_match.Run(1);
  EXPECT_EQ(m_screens.GetTopMostScreenType(), MainMenu);

  m_screens.OpenScreen(Overlay);
  flow.GoToScreen(PlayMenu);
  ASSERT_TRUE(m_player.Sees(PlayMenu));
  EXPECT_FALSE(m_player.Reads("Career"));  // a button in the top bar
  flow.Back();
  ASSERT_TRUE(m_player.Sees(MainMenu));
  EXPECT_TRUE(m_player.Reads("Career"));
  EXPECT_EQ(m_player.m_errors, "");
}

TEST_F(MenuFlowTest, AMenuThatIsLeftBeforeItsSceneHasLoadedOpensNothing) {
  Player::Flow().RequestLogout();
  ASSERT_TRUE(m_player.m_match.RunUntil([] { return Player::Flow().IsLoggedOut(); }));
  ASSERT_TRUE(m_player.m_match.RunUntil([] { return Player::Flow().IsIdle(); }));
  Player::Flow().LaunchMatchConnection("127.0.0.1", 1);  // no server answers at this address
  m_player.m_match.Run(1);
  EXPECT_TRUE(Player::IsOpen(ScreenType::Loading));
  EXPECT_FALSE(Player::IsOpen(MainMenu));
}

TEST_F(MenuFlowTest, AnInvitationShowsOnceAfterANewSignInAndBackDeclinesIt) {
  Player::Flow().RequestLogout();
  ASSERT_TRUE(m_player.m_match.RunUntil([] { return Player::Flow().IsLoggedOut(); }));
  ASSERT_TRUE(m_player.Sees(MainMenu));
  GroupData group;
  group.m_Members.emplace_back().m_IsLeader = true;
  OnlineManager::Current()->GroupModule()->GroupInviteReceived.Raise(group);
  EXPECT_EQ(m_screens.GetScreenByType(Notification)->GetNode().FindAll<UiInvitePrompt>().size(), 1u);
  EXPECT_FALSE(m_screens.IsLayerInteractable(ScreenLayer::Main));
  m_player.Does("+0.5 Escape tap\n+1 mouse 0 0");
  // The screen below didn't react to the key by asking whether to quit.
  EXPECT_TRUE(m_screens.IsLayerInteractable(ScreenLayer::Main));
}

TEST_F(MenuFlowTest, ALockedSkaterShowsItsUnlockLevelAndIsNeverPlayed) {
  Player::Slots().Preferences().m_SelectedCharacterIndex = 2;
  Player::Slots().Preferences().m_SelectedWeaponClass = WeaponClass::LongSword;
  Player::Slots().Save(SlotName::Preferences);
  Player::Flow().RequestLogout();
  ASSERT_TRUE(m_player.m_match.RunUntil([] { return Player::Flow().IsLoggedOut(); }));
  ASSERT_TRUE(m_player.Presses(MainMenu, "btnPlay"));
  EXPECT_EQ(Player::Slots().Preferences().m_SelectedWeaponClass, WeaponClass::SwordAndShield);
  ASSERT_TRUE(m_player.Presses(CharacterSelection, "cardArcher"));
  EXPECT_TRUE(m_player.Sees(ScreenType::PopupProgression));

  const auto skaters = UIManager::Get().WeaponSelectionUIDataManager();
  EXPECT_EQ(skaters->GetSelectedWeapon(), 0);
  EXPECT_FALSE(skaters->WeaponStateNew(1) || skaters->WeaponStateSelectable(-1) || skaters->WeaponStateLocked(4));
  Main::Instance->PlayerStatsTracker().AddTrophyPoints(525);
  EXPECT_TRUE(skaters->WeaponStateNew(1));
  const auto progression = UIManager::Get().ProgressionDataManager();
  EXPECT_EQ(progression->PreviousLevel() + " " + progression->CurrentLevel() + " " + progression->NextLevel(),
            "I II III");
  EXPECT_FLOAT_EQ(progression->LevelProgressFraction(), 0.5f);
}

TEST_F(MenuFlowTest, TheSelectedClassIsOnTheStageUntilItsScreenCloses) {
  const auto isOnStage = [](std::string_view name) {
    const Ref<Node> node = TransformDeepChildExtension::FindDeepChild(Menu::Get()->GetNode(), name);
    return node && node->IsActive();
  };
  Main::Instance->PlayerStatsTracker().AddTrophyPoints(300);
  m_player.Does("+ click btnPlay\n+0.05 Escape tap");  // too late: the menu doesn't ask whether to quit
  ASSERT_TRUE(m_player.Sees(CharacterSelection));
  EXPECT_TRUE(isOnStage("Shield") && !isOnStage("player"));
  ASSERT_TRUE(m_player.Presses("cardArcher"));
  EXPECT_TRUE(isOnStage("Bow") && !isOnStage("Shield"));
  m_player.Does("+ Escape tap");
  ASSERT_TRUE(m_player.Sees(MainMenu));
  EXPECT_TRUE(isOnStage("player") && !isOnStage("Bow"));

  ASSERT_TRUE(m_player.Presses(MainMenu, "btnPlay"));
  ASSERT_TRUE(m_player.Sees(CharacterSelection) && m_player.m_match.m_client.Click("btnReady"));
  ASSERT_TRUE(m_player.m_match.RunUntil([&] { return !Menu::Get() || isOnStage("player"); }));
  EXPECT_FALSE(Menu::Get()) << "the player's own skater is visible through the loading screen";
  EXPECT_EQ(m_player.m_errors, "");
}

TEST_F(MenuFlowTest, TheNewsFollowTheLanguage) {
  m_player.Does("+ see The Yard is open");
  LocalizationDB::SetActiveLanguage(LanguageID::BrazilianPortuguese);
  EXPECT_TRUE(m_player.m_match.RunUntil([&] { return m_player.Reads("O Pátio está aberto"); }));
  LocalizationDB::SetActiveLanguage(LanguageID::English);
}

TEST_F(MenuFlowTest, TheStartScreenAcceptsButtonKeyAndPadButNotDuringMaintenance) {
  int starts = 0;
  m_screens.ChangeScreen(Start, ScreenStart::CompletionCallback([&] { ++starts; }));
  ASSERT_TRUE(m_player.Sees(Start));
  const std::string all = "+ click btnStart\n+ Space tap\n+ PadStart tap";
  m_player.Does(all);
  EXPECT_EQ(starts, 3);
  ConfigurationSource settings;
  m_player.m_match.m_client.GetFiles().WriteAtomically(ConfigurationSource::LocalFile, R"({ "Maintenance": true })");
  ASSERT_TRUE(settings.LoadLocalFile(m_player.m_match.m_client.GetFiles()));
  settings.SetRunning(true);
  m_player.Does("+ see We are currently in maintenance...\n" + all);
  EXPECT_EQ(starts, 3);
}

TEST_F(MenuFlowTest, AVideoEndsOnceWhetherSkippedOrNot) {
  struct Ends : HubSubscriber {
    Ends() { EventsContainer::UI::VideoSequenceIsFinished.Subscribe<&Ends::Add>(this); }
    ~Ends() { EventsContainer::UI::VideoSequenceIsFinished.Unsubscribe<&Ends::Add>(this); }
    void Add(VideoSequence sequence) { m_all.push_back(sequence); }
    std::vector<VideoSequence> m_all;
  } ends;
  using enum VideoSequence;
  for (const VideoSequence sequence : {VideoSequence::None, MorvaneIntro, OnboardingIntro}) {
    m_screens.DestroyAllScreens(false, false);
    m_screens.OpenScreen(Video, sequence);
    ASSERT_TRUE(m_player.Sees(Video));
    EXPECT_EQ(m_player.Reads("Skip"), sequence == OnboardingIntro);
    if (sequence == OnboardingIntro) m_player.Does("+ click btnSkip");
    m_player.m_match.Run(sequence == OnboardingIntro ? 0 : 3);
  }
  EXPECT_THAT(ends.m_all, testing::ElementsAre(MorvaneIntro, OnboardingIntro));
}

}  // namespace
