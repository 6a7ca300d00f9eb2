#include "client/game/startup/boot/DataManager.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/onboarding/Newcomer.h"

namespace {

void PlayToFirstMatch(Newcomer&& newcomer) {
  using enum ScreenType;
  TutorialPlayer learner = newcomer.Learner();
  ASSERT_TRUE(newcomer.AcceptsTheTerms()) << newcomer.m_errors;
  ASSERT_TRUE(learner.PlayThrough()) << learner.m_story << newcomer.m_errors;
  EXPECT_EQ(learner.m_story, TutorialPlayer::WholeStory);
  ASSERT_TRUE(newcomer.Sees(FTUE_NameInput));
  if (newcomer.m_hand == Player::Hand::Keys) newcomer.Does("+ text Zoë\n+ Enter tap");
  ASSERT_TRUE(newcomer.Presses("btnContinue"));
  ASSERT_TRUE(newcomer.Presses(HeroOverview, "btnContinue"));
  ASSERT_TRUE(newcomer.Presses(CharacterSelection, "btnReady"));
  ASSERT_TRUE(newcomer.m_match.RunUntil(LocalMatch::LocalPawn));
  EXPECT_EQ(Main::Instance->DataManager().m_lastServerArenaStartConfig.m_arenaSceneName, "Map_Yard");

  // Elements that the tutorial hid or locked must be available again.
  newcomer.m_match.Run(1);
  CanvasSearch hud(Canvases::Of(newcomer.m_match.m_client.GetWorld()));
  for (const char* element : {"minimap", "timer", "ranking", "power1", "dodge"}) {
    EXPECT_TRUE(hud.ShowsElement(element)) << element;
  }
  EXPECT_EQ(newcomer.m_errors, "");
}

class FirstDayTest : public testing::TestWithParam<Player::Hand> {};

TEST_P(FirstDayTest, LeadsFromTheTermsThroughTheTutorialToAMatch) { PlayToFirstMatch(Newcomer(GetParam())); }

/// In the same process, client and server share Main and the event hub, which could hide that the server depends on
/// them. This test uses separate processes, and takes two minutes.
TEST_P(FirstDayTest, DISABLED_WithTheRealServerInRealTime) {
  PlayToFirstMatch(Newcomer(GetParam(), {.m_network = LocalMatch::Network::Udp, .m_frameTime = 0}));
}

INSTANTIATE_TEST_SUITE_P(By, FirstDayTest, testing::Values(Player::Hand::Keys, Player::Hand::Pad, Player::Hand::Touch),
                         [](const auto& info) { return std::string(NameOf(info.param)); });

TEST(FirstDayMishapTest, AnInterruptedTutorialStartsAgain) {
  Newcomer newcomer(Player::Hand::Touch);
  {
    TutorialPlayer learner = newcomer.Learner();
    ASSERT_TRUE(newcomer.AcceptsTheTerms());
    ASSERT_TRUE(learner.PlayUntil(2) && learner.BeginWorkshop());
    ASSERT_TRUE(Player::Flow().LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit));
    ASSERT_TRUE(newcomer.m_match.RunUntil([] { return !Main::Instance->GameManager(); }));
  }
  TutorialPlayer learner = newcomer.Learner();
  EXPECT_TRUE(learner.PlayThrough()) << newcomer.m_errors;
  EXPECT_EQ(learner.m_story, TutorialPlayer::WholeStory);
  EXPECT_TRUE(newcomer.Sees(ScreenType::FTUE_NameInput));
}

}  // namespace
