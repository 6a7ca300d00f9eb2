#include "client/customization/dressing/PlayerModelLoader.h"
#include "client/flow/client/ClientFlow.h"
#include "client/flow/screens/BaseScreen.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/input/data/InputActionIds.h"
#include "client/online/progression/PlayerStatsTracker.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/scenes/Loader.h"
#include "client/ui_toolkit/widgets/ZanterButton.h"
#include "engine/input/InputScript.h"
#include "tests/scenarios/LocalMatch.h"

#include <gmock/gmock.h>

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
  Main::Instance->PlayerStatsTracker().AddTrophyPoints(299);  // any reward reaches the next level
  for (const ScreenType type : {ScreenType::PostMatchPodium, ScreenType::PostMatchScoreboard,
                                ScreenType::PostMatchResults, ScreenType::GenericUnlockReward}) {
    ASSERT_TRUE(Opens(type)) << NameOf(type);
    ASSERT_TRUE(m_match.m_client.Click("btnContinue")) << NameOf(type);
  }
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

class OptionsScreenTest : public testing::Test {
protected:
  const Node& OpenPage(size_t index) {
    EXPECT_TRUE(m_client.RunUntil([] { return Main::Instance->ClientFlow().IsIdle(); }, 10));
    m_client.RunFrames(180);  // the loading cover
    ScreenManager::Get()->OpenScreen(ScreenType::Options);
    m_client.RunFrames(60);
    const Node& screen = ScreenManager::Get()->GetScreenByType(ScreenType::Options)->GetNode();
    screen.Child("tabs")->FindAll<Button>().at(index)->m_clicked.Raise();
    m_client.RunFrames(60);
    return *screen.Child("panels")->Children().at(index);
  }
  std::string WrittenFile() {
    m_client.RunFrames(30);
    return m_client.GetFiles().Read("preferences.json").m_bytes;
  }

  Client m_client;
};

TEST_F(OptionsScreenTest, ARowTakesTheNextKeyAndWritesItAtOnce) {
  const Node& page = OpenPage(3);
  const std::string before = WrittenFile();
  Input& input = *m_client.GetWorld().Get<Input>();
  page.Child("list/content/Dodge")->Find<Button>()->m_clicked.Raise();
  EXPECT_FALSE(input.FindBinding(InputActionIds::MenuB, ControllerKind::Keyboard));

  InputScript script("0.1 K tap");
  input.AddSource(script);
  m_client.RunFrames(30);
  input.RemoveSource(script);
  EXPECT_EQ(input.FindBinding(InputActionIds::Dodge, ControllerKind::Keyboard)->m_element, Element::K);
  EXPECT_TRUE(input.FindBinding(InputActionIds::MenuB, ControllerKind::Keyboard));
  EXPECT_NE(WrittenFile(), before);
}

TEST_F(OptionsScreenTest, StreamerModeAndMusicExcludeEachOtherAndAreSaved) {
  const Node& page = OpenPage(2);
  Slider& music = *page.Child("music/control")->Find<Slider>();
  Toggle& streamerMode = *page.Child("streamerMode/control")->Find<Toggle>();
  GameOptionsConfig& options = Main::Instance->DataManager().m_gameOptionsConfig;

  streamerMode.SetOn(true);
  EXPECT_EQ(music.Value(), 0);
  music.SetValue(0.3f);
  EXPECT_FALSE(streamerMode.IsOn());
  EXPECT_THAT(WrittenFile(), testing::ContainsRegex("OptionsVolumeMusicRTPC.: *30"));
  options.Discard();
  EXPECT_EQ(int(options.m_Audio.m_VolumeMusic), 30);
  EXPECT_EQ(int(options.m_Audio.m_AudioStreamerMode), 0);
}

}  // namespace
