#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/flow/onboarding/FTUEDataManager.h"
#include "client/ui/flow/onboarding/UIControllerProgression.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/onboarding/Player.h"

namespace {

using enum ScreenType;

void GetToTheName(Player& player) {
  ASSERT_TRUE(player.Presses(FTUE_TermsAndConditions, "acceptTerms"));
  ASSERT_TRUE(player.Presses(FTUE_TermsAndConditions, "acceptPrivacy"));
  ASSERT_TRUE(player.Presses(FTUE_TermsAndConditions, "btnContinue"));
  ASSERT_TRUE(player.Presses(FTUE_BetaDisclaimer, "btnContinue"));
  ASSERT_TRUE(player.Sees(FTUE_NameInput));
}

class NewPlayerJourneyTest : public testing::TestWithParam<Player::Hand> {
protected:
  void PlayAMatch(WeaponClass played, std::string_view name) {
    ASSERT_TRUE(m_player.Presses(CharacterSelection, "btnReady"));
    ASSERT_TRUE(m_player.m_match.RunUntil([] { return LocalMatch::LocalPawn() != nullptr; }));
    EXPECT_EQ(LocalMatch::LocalPawn()->Descriptor().m_PawnWeaponClass, played);
    ASSERT_TRUE(m_player.Sees(PostMatchPodium, 60));
    ASSERT_TRUE(m_player.Presses(PostMatchPodium, "btnContinue"));
    ASSERT_TRUE(m_player.Sees(PostMatchScoreboard));
    EXPECT_TRUE(m_player.Reads(name));
    EXPECT_EQ(m_player.Reads("Choose"), GetParam() != Player::Hand::Touch) << "a tap on this hint would do nothing";
    ASSERT_TRUE(m_player.Presses(PostMatchScoreboard, "btnContinue"));
    ASSERT_TRUE(m_player.Presses(PostMatchResults, "btnContinue"));
    ASSERT_TRUE(m_player.Presses(PostMatchLobby, "btnContinue"));
    ASSERT_TRUE(m_player.Sees(MainMenu));
    m_player.m_match.Serve();
  }

  Player m_player{GetParam()};
};

TEST_P(NewPlayerJourneyTest, LeadsFromTheTermsThroughTwoMatchesToTheEnd) {
  ASSERT_NO_FATAL_FAILURE(GetToTheName(m_player));
  const bool types = GetParam() != Player::Hand::Pad;  // with only a gamepad, the player keeps the default name
  if (GetParam() != Player::Hand::Keys) { ASSERT_TRUE(m_player.Presses(FTUE_NameInput, "body/name")); }
  const char* withKeys = "+ text Zoëy\n+ Escape tap\n+ Backspace tap\n+ Enter tap";
  m_player.Does(!types ? "+ PadA tap" : GetParam() == Player::Hand::Keys ? withKeys : "+ text Zoë");
  ASSERT_TRUE(m_player.Presses(FTUE_NameInput, "btnContinue"));
  ASSERT_TRUE(m_player.Sees(HeroOverview));
  EXPECT_TRUE(m_player.Reads("Shield bash"));
  ASSERT_TRUE(m_player.Presses(HeroOverview, "btnContinue"));
  m_player.m_match.m_client.RunFrames(30);
  EXPECT_FALSE(Menu::Get()->Player()->IsActive()) << "the chosen skater stands there instead";
  ASSERT_NO_FATAL_FAILURE(PlayAMatch(WeaponClass::SwordAndShield, types ? "Zoë" : "Skater"));
  EXPECT_EQ(Player::Slots().Preferences().m_Name, types ? "Zoë" : "");
  EXPECT_TRUE(Player::Slots().Preferences().m_CanSendErrorReports);

  PlayerStatsTracker& tracker = Main::Instance->PlayerStatsTracker();
  tracker.AddTrophyPoints(300);  // unlocks the archer
  for (const UnlockData* unlock; tracker.UnlockTracker().TryGetNextUnlockData(unlock);) {}
  ASSERT_TRUE(m_player.Presses(MainMenu, "btnPlay"));
  ASSERT_TRUE(m_player.Presses(CharacterSelection, "cardArcher"));
  ASSERT_NO_FATAL_FAILURE(PlayAMatch(WeaponClass::Archer, types ? "Zoë" : "Skater"));

  ASSERT_TRUE(m_player.Presses(MainMenu, "btnQuit"));
  ASSERT_TRUE(m_player.Presses(PopupModalConfirmation, "btnAccept"));
  EXPECT_TRUE(m_player.m_match.RunUntil([&] { return m_player.m_match.m_client.IsQuitting(); }, 10));
  EXPECT_EQ(m_player.m_errors, "");
}

INSTANTIATE_TEST_SUITE_P(By, NewPlayerJourneyTest,
                         testing::Values(Player::Hand::Mouse, Player::Hand::Touch, Player::Hand::Keys,
                                         Player::Hand::Pad),
                         [](const auto& info) { return std::string(NameOf(info.param)); });

TEST(OnboardingTest, TheTermsNeedBothBoxes) {
  Player player;
  ASSERT_TRUE(player.Presses(FTUE_TermsAndConditions, "acceptTerms"));
  player.Does("+ Down tap\n+ Down tap\n+ Enter tap\n+ Escape tap");
  EXPECT_EQ(UIControllerProgression::Get()->PlayerOnboardingCurrentStep(), PlayerOnboardingSteps::TermsAndConditions);
}

TEST(OnboardingTest, ADoubleClickSkipsNoPage) {
  Player player;
  ASSERT_TRUE(player.Presses(FTUE_TermsAndConditions, "acceptTerms"));
  ASSERT_TRUE(player.Presses(FTUE_TermsAndConditions, "acceptPrivacy"));
  player.Does("+ click btnContinue\n+0.3 MouseLeft tap\n+0.4 mouse 0.5 0.5");
  EXPECT_TRUE(player.IsOpen(FTUE_BetaDisclaimer));
}

TEST(OnboardingTest, EnterAndDownAloneLeadThroughTheTerms) {
  Player player;
  ASSERT_TRUE(player.Sees(FTUE_TermsAndConditions));
  player.Does("+ Enter tap\n+ Down tap\n+ Enter tap\n+ Down tap\n+ Enter tap");
  EXPECT_TRUE(player.Sees(FTUE_BetaDisclaimer, 2));
}

TEST(OnboardingTest, APopupGetsTheKeysAlsoWhenFramesAreLong) {
  Player player(Player::Hand::Keys, {.m_frameTime = 0.25});
  ASSERT_TRUE(player.Sees(FTUE_TermsAndConditions));
  player.Does("+1 Down tap\n+1 Down tap\n+1 Enter tap");
  ASSERT_TRUE(player.Sees(PopupModalConfirmation));
  player.Does("+1 Enter tap\n+1 mouse 0 0");  // the button "Stay"
  EXPECT_FALSE(Player::IsOpen(PopupModalConfirmation));
  EXPECT_EQ(player.m_errors, "");
}

TEST(OnboardingTest, ARefusedNameIsShownRedactedAndAFailedCheckStopsNoPlayer) {
  Player player;
  ASSERT_NO_FATAL_FAILURE(GetToTheName(player));
  player.Does("+ text a badword");
  ASSERT_TRUE(player.Presses("btnContinue"));
  EXPECT_FALSE(player.Sees(HeroOverview, 1));
  const std::string redacted(UIManager::Get().FTUEDataManager()->PlayerName());
  EXPECT_THAT(redacted, testing::AllOf(testing::StartsWith("a "), testing::Not(testing::HasSubstr("badword"))));
  EXPECT_TRUE(player.Reads(redacted));

  player.Services().m_faults["Moderate"] = {.m_delay = 1, .m_calls = 1};
  ASSERT_TRUE(player.Presses("btnContinue"));
  UIManager::Get().FTUEDataManager()->SetPlayerName("badword");  // typed while the redacted name is checked
  EXPECT_FALSE(player.Sees(HeroOverview, 2));

  player.Services().m_faults["Moderate"] = {.m_kind = QorServices::Fault::Kind::Silent};
  UIManager::Get().FTUEDataManager()->SetPlayerName("badword");
  ASSERT_TRUE(player.Presses("btnContinue"));
  EXPECT_TRUE(player.Sees(HeroOverview));
}

TEST(OnboardingTest, ANewSignInContinuesAtTheSameStep) {
  Player player;
  ASSERT_NO_FATAL_FAILURE(GetToTheName(player));
  // This step is already completed.
  UIControllerProgression::Get()->CompleteOnboardingStep(PlayerOnboardingSteps::BetaDisclaimer, true);
  player.Services().m_faults["Moderate"] = {.m_kind = QorServices::Fault::Kind::Silent};
  ASSERT_TRUE(player.Presses("btnContinue"));  // the client stops waiting for the check of the name
  ASSERT_TRUE(Player::Flow().RequestLogout());
  ASSERT_TRUE(player.m_match.RunUntil([] { return Player::IsOpen(QorServiceConnection); }));
  EXPECT_TRUE(player.Sees(FTUE_NameInput));
}

/// The onboarding has destroyed all other screens before.
TEST(OnboardingTest, CancellingTheFirstSearchLeadsToTheMainMenu) {
  Player player;
  player.m_match.m_client.m_servers->m_result.reset();
  ASSERT_NO_FATAL_FAILURE(GetToTheName(player));
  ASSERT_TRUE(player.Presses("btnContinue"));
  ASSERT_TRUE(player.Presses(HeroOverview, "btnContinue"));
  ASSERT_TRUE(player.Presses(CharacterSelection, "btnReady"));
  ASSERT_TRUE(player.Presses("btnCancel"));
  EXPECT_TRUE(player.Presses(MainMenu, "btnPlay"));
}

}  // namespace
