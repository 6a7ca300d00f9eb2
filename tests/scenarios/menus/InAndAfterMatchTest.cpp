#include "client/customization/dressing/PlayerModelLoader.h"
#include "client/flow/client/ClientFlow.h"
#include "client/flow/screens/BaseScreen.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/input/data/InputActionIds.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/scenes/Loader.h"
#include "client/ui_toolkit/widgets/ZanterButton.h"
#include "tests/scenarios/LocalMatch.h"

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
    return m_match.RunUntil([&] { return m_screens.IsScreenOpen(type) && m_screens.IsInteractionEnabled(); }, 90);
  }
  bool SkaterTakesKeys() {
    return m_match.m_client.GetWorld().Get<Input>()->FindBinding(InputActionIds::Dodge, ControllerKind::Keyboard);
  }

  LocalMatch m_match{{.m_arguments = {"-afk"}}};
  ClientFlow& m_flow = Main::Instance->ClientFlow();
  ScreenManager& m_screens = *ScreenManager::Get();
};

TEST_F(InAndAfterMatchTest, ContinueLeadsThroughTheScreensAndLeavesNothingBehind) {
  for (const ScreenType type :
       {ScreenType::PostMatchPodium, ScreenType::PostMatchScoreboard, ScreenType::PostMatchResults}) {
    ASSERT_TRUE(Opens(type)) << NameOf(type);
    ASSERT_TRUE(m_match.m_client.Click("btnContinue")) << NameOf(type);
  }
  m_match.Run(1);
  if (m_screens.IsScreenOpen(ScreenType::GenericUnlockReward)) m_match.m_client.Click("btnContinue");
  EXPECT_TRUE(m_match.RunUntil([&] { return m_flow.IsIdle() && !Main::Instance->Loader()->EndMatch(); }, 5));
  EXPECT_TRUE(Main::Instance->PlayerModelLoader().PlayerModels().empty());
}

TEST_F(InAndAfterMatchTest, TheMatchMenuHoldsTheSkatersInputUntilTheMatchEnds) {
  m_screens.GetScreenByType(ScreenType::Hud)->Back();
  ASSERT_TRUE(Opens(ScreenType::Control));
  EXPECT_FALSE(SkaterTakesKeys());
  ASSERT_TRUE(Opens(ScreenType::PostMatchPodium));
  EXPECT_TRUE(SkaterTakesKeys());
}

TEST(OptionsScreenTest, StreamerModeAndMusicExcludeEachOtherAndAreSaved) {
  Client client;
  ASSERT_TRUE(client.RunUntil([] { return Main::Instance->ClientFlow().IsIdle(); }, 10));
  ScreenManager::Get()->OpenScreen(ScreenType::Options);
  client.RunFrames(60);
  const Node& screen = ScreenManager::Get()->GetScreenByType(ScreenType::Options)->GetNode();
  screen.Child("tabs")->FindAll<Button>().at(2)->m_clicked.Raise();
  client.RunFrames(60);
  const Node& page = *screen.Child("panels")->Children().at(2);
  Slider& music = *page.Child("music/control")->Find<Slider>();
  Toggle& streamerMode = *page.Child("streamerMode/control")->Find<Toggle>();
  GameOptionsConfig& options = Main::Instance->DataManager().m_gameOptionsConfig;

  streamerMode.SetOn(true);
  EXPECT_EQ(music.Value(), 0);
  music.SetValue(0.3f);
  EXPECT_FALSE(streamerMode.IsOn());
  options.Discard();
  EXPECT_EQ(int(options.m_Audio.m_VolumeMusic), 30);
  EXPECT_EQ(int(options.m_Audio.m_AudioStreamerMode), 0);
}

}  // namespace
