#include "client/startup/boot/DataManager.h"
#include "engine/type/Json.h"
#include "services/standin/GameServerProgram.h"
#include "tests/scenarios/TutorialPlayer.h"
#include "tests/scenarios/onboarding/Player.h"

namespace {

/// Has the match's own server play what is ordered.
struct LocalLauncher : QorServices::IGameServerLauncher {
  explicit LocalLauncher(LocalMatch& match) : m_match(match) {}
  QorServices::Async<QorServices::ServerAddress> Launch(const std::string& json) override {
    Server::MatchOrder order;
    EXPECT_EQ(ReadJson(json, order), "");
    m_match.Serve(order);
    return QorServices::Async<QorServices::ServerAddress>::Done(*m_match.m_client.m_servers->m_answer);
  }
  LocalMatch& m_match;
};

/// A new player whom the services send to the tutorial, and whose searches start the servers that they ask for.
class Newcomer : public Player {
public:
  enum class Servers { InProcess, Programs };

  explicit Newcomer(Hand hand, Servers servers = Servers::InProcess) : Player(hand, {}, servers == Servers::Programs) {
    Services().m_texts["SpaceGroups/tamsk-settingsOnboarding"] = R"({ "SkipTutorial": false })";
    auto& launcher = m_match.m_client.m_servers->m_forwardTo;
    if (servers == Servers::Programs) launcher = std::make_shared<QorServices::GameServerProgram>();
    if (!launcher) launcher = std::make_shared<LocalLauncher>(m_match);
  }
  ~Newcomer() { m_match.m_client.m_servers->m_forwardTo = nullptr; }

  TutorialPlayer Learner() {
    const Controls controls = m_hand == Hand::Pad     ? Controls::Pad()
                              : m_hand == Hand::Touch ? Controls::Touch()
                                                      : Controls::KeysAndMouse();
    return {m_match.m_client, controls, [this] { m_match.Frame(); }};
  }
  bool AcceptsTheTerms() {
    using enum ScreenType;
    return Sees(FTUE_TermsAndConditions, 30) && Presses("acceptTerms") && Presses("acceptPrivacy") &&
           Presses("btnContinue") && Presses(FTUE_BetaDisclaimer, "btnContinue");
  }
  void GoesFromTheTermsToHisFirstMatch() {
    using enum ScreenType;
    TutorialPlayer learner = Learner();
    ASSERT_TRUE(AcceptsTheTerms()) << m_errors;
    ASSERT_TRUE(learner.PlayThrough()) << learner.m_story << m_errors;
    EXPECT_EQ(learner.m_story, TutorialPlayer::WholeStory);
    ASSERT_TRUE(Sees(FTUE_NameInput));
    if (m_hand == Hand::Keys) Does("+ text Zoë\n+ Enter tap");
    ASSERT_TRUE(Presses("btnContinue"));
    ASSERT_TRUE(Presses(HeroOverview, "btnContinue"));
    ASSERT_TRUE(Presses(CharacterSelection, "btnReady"));
    ASSERT_TRUE(m_match.RunUntil(LocalMatch::Own));
    EXPECT_EQ(Main::Instance->DataManager().m_lastServerArenaStartConfig.m_arenaSceneName, "Map_Yard");

    // Nothing that the tutorial hid or locked is missing.
    m_match.Run(1);
    CanvasSearch hud(Canvases::Of(m_match.m_client.GetWorld()));
    for (const char* element : {"minimap", "timer", "ranking", "power1", "dodge"}) {
      EXPECT_TRUE(hud.ShowsElement(element)) << element;
    }
    EXPECT_EQ(m_errors, "");
  }
};

class FirstDayTest : public testing::TestWithParam<Player::Hand> {};

TEST_P(FirstDayTest, LeadsFromTheTermsThroughTheTutorialToAMatch) {
  Newcomer(GetParam()).GoesFromTheTermsToHisFirstMatch();
}

/// In one process both ends share Main and the hub, which could hide that the server needs them. Takes two minutes.
TEST_P(FirstDayTest, DISABLED_WithTheRealServerInRealTime) {
  Newcomer(GetParam(), Newcomer::Servers::Programs).GoesFromTheTermsToHisFirstMatch();
}

INSTANTIATE_TEST_SUITE_P(By, FirstDayTest, testing::Values(Player::Hand::Keys, Player::Hand::Pad, Player::Hand::Touch),
                         [](const auto& info) { return std::string(NameOf(info.param)); });

TEST(FirstDayMishapTest, WhoLosesTheTutorialHalfwayGetsItAgain) {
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
