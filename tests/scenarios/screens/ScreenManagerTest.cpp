#include "base/events/GameplayEvents.h"
#include "base/events/UIEvents.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/ui/flow/screens/OpenHyperlink.h"
#include "client/ui/flow/screens/ScreenLoading.h"
#include "client/ui/flow/screens/Watermark.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/text/Label.h"
#include "engine/device/Device.h"
#include "shared/match/effects/ScreenEffects.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/screens/ScreensFixture.h"

namespace {

using ScreenManagerTest = ScreensFixture;
// Two screens of the main layer that have no behaviour of their own.
constexpr ScreenType First = ScreenType::LoadingMenu, Second = ScreenType::LoadingFTUETutorial;

TEST_F(ScreenManagerTest, AChangeWaitsForTheClosingAndLocksTheControls) {
  m_screens.ChangeScreen(First);
  EXPECT_TRUE(m_screens.IsScreenOpen(First));
  EXPECT_FALSE(m_screens.IsInteractionEnabled());
  Settle();
  EXPECT_TRUE(m_screens.IsInteractionEnabled());
  m_screens.ChangeScreen(First);
  EXPECT_THAT(m_log.Lines(), HasSubstr("Can't change current screen to LoadingMenu because it is the same type"));

  m_screens.ChangeScreen(ScreenType::Shop);
  m_screens.ChangeScreen(Second);  // replaces the previous request
  EXPECT_FALSE(m_screens.GetScreenByType(Second));
  EXPECT_TRUE(m_client.RunUntil([&] { return m_screens.IsInteractionEnabled(); }, 0.4));
  EXPECT_EQ(m_screens.GetTopMostScreenType(), Second);
  EXPECT_FALSE(m_screens.GetScreenByType(First) || m_screens.GetScreenByType(ScreenType::Shop));
}

TEST_F(ScreenManagerTest, AScreenThatReplacesAnotherFadesInFromItsFirstFrame) {
  m_screens.ChangeScreen(First);
  Settle();
  m_screens.ChangeScreen(Second);
  ASSERT_TRUE(m_client.RunUntil([&] { return m_screens.IsScreenOpen(Second); }, 0.4));
  const Group& screen = *m_screens.GetScreenByType(Second)->GetNode().Find<Group>();
  EXPECT_EQ(screen.m_opacity, 0);
  m_client.RunFrames(4);
  EXPECT_GT(screen.m_opacity, 0);
  EXPECT_LT(screen.m_opacity, 0.6f);
}

TEST_F(ScreenManagerTest, AScreenClosedOrDestroyedAtOnceLeavesNoLockAndNoQueue) {
  m_screens.ShowLoadingScreen(true);
  m_screens.ShowLoadingScreen(false);
  m_screens.OpenScreen(ScreenType::PopupModal);  // ignored, because there is no text for the popup
  Settle();
  EXPECT_FALSE(m_screens.GetScreenByType(ScreenType::Loading) || m_screens.GetScreenByType(ScreenType::PopupModal));
  EXPECT_TRUE(m_screens.IsInteractionEnabled());

  m_screens.ShowPopupZanterResultError(ZanterResult::Code::Http_Error, {});
  m_screens.OpenScreen(First);
  Settle();
  m_screens.ChangeScreen(Second);
  m_screens.DestroyAllScreens(false, false);
  EXPECT_TRUE(m_screens.IsScreenOpen(ScreenType::ZanterResultError));
  Play("+ click btnDismiss");
  EXPECT_FALSE(m_screens.GetScreenByType(ScreenType::ZanterResultError) || m_screens.GetScreenByType(Second));
}

TEST_F(ScreenManagerTest, NothingToReadIsUnderANotchAndBackgroundsReachTheEdge) {
  constexpr float Notch = 150;  // pixels of 1280
  m_client.GetWorld().Get<Device>()->SetSafeAreaInsets({Notch, 0}, {});
  const std::pair<ScreenType, const char*> cases[] = {
      {ScreenType::MainMenu, "shade"}, {ScreenType::Options, "shade"}, {ScreenType::Loading, "Background"}};
  for (const auto& [type, background] : cases) {
    m_screens.OpenScreen(type);
    Settle();
    const Node& screen = m_screens.GetScreenByType(type)->GetNode();
    const std::vector<Ref<Label>> texts = screen.FindAll<Label>(In::Children, With::ActiveOnly);
    EXPECT_FALSE(texts.empty());
    for (const Ref<Label>& text : texts) {
      EXPECT_GE(RectTransform::Of(text->GetNode())->ScreenRect().m_min.x, Notch - 0.5f) << text->GetNode().Path();
    }
    EXPECT_NEAR(RectTransform::Of(*screen.Child(background))->ScreenRect().m_min.x, 0, 0.5f) << NameOf(type);
    m_screens.DestroyAllScreens(false, false);
  }
}

TEST_F(ScreenManagerTest, BackGoesDownTheLayersUntilAScreenTakesIt) {
  int declined = 0;
  m_screens.ShowModalConfirmation(317, 314, 316, 315, {}, [&] { ++declined; });
  m_screens.ShowModalConfirmation(409, 410, 411, 412, {}, {});
  EXPECT_THAT(m_log.Lines(), HasSubstr("already being shown"));
  m_screens.OpenScreen(ScreenType::LoadingBlocker);
  m_screens.ShowLoadingScreen(true);
  Play("+0.3 PadB tap");
  EXPECT_EQ(declined, 0);
  EXPECT_FALSE(m_screens.IsLayerInteractable(ScreenLayer::Popup));
  m_screens.CloseScreen(ScreenType::LoadingBlocker);
  Play("+0.3 Escape tap\n+0.05 Escape tap");
  EXPECT_EQ(declined, 1);
}

TEST_F(ScreenManagerTest, AGenericPopupReportsThePlayersChoice) {
  const std::pair<const char*, const char*> table[] = {
      {"+ Enter tap", "yes"},
      {"+ PadA tap", "yes"},
      {"+ Left tap\n+ Enter tap", "no"},
      {"+ Left tap\n+ Enter tap\n+0.05 Enter tap", "no"},
      {"+ click btnRefuse", "no"},
      {"+ touch btnConfirm", "yes"},
      {"+ PadX tap", "action"},
      {"+ PadB down\n+0.5 PadB up", "action"},
  };
  bool isDeclined = false;  // when a press closes the popup, its release must not reach the screen below
  m_screens.ShowModalConfirmation(317, 314, 316, 315, {}, [&] { isDeclined = true; });
  for (const auto& [input, expected] : table) {
    std::string answer;
    m_screens.ShowPopupGeneric(
        PopupTypeMap::GetValue(m_client.GetContent(), PopupType::QuitTheGame),
        [&](bool yes) { answer += yes ? "yes" : "no"; }, [&] { answer += "action"; });
    Settle();
    Play(input);
    EXPECT_EQ(answer, expected) << input;
    EXPECT_FALSE(m_screens.GetScreenByType(ScreenType::Generic)) << input;
  }
  EXPECT_FALSE(isDeclined);
}

TEST_F(ScreenManagerTest, AfterAPopupAPadContinuesWhereItWas) {
  m_screens.OpenScreen(ScreenType::CharacterSelection);
  Play("+0.4 PadUp tap");
  ASSERT_EQ(SelectedName(), "btnDetails");
  m_screens.ShowPopupGeneric(PopupType::QuitTheGame);
  Play("+0.4 PadB tap");
  EXPECT_EQ(SelectedName(), "btnDetails");
}

TEST_F(ScreenManagerTest, TheListPopupReportsTheSelectedEntry) {
  std::vector<int> chosen;
  for (const size_t count : {12u, 0u}) {
    m_screens.ShowPopupGenericList(std::vector<std::string>(count, "<b>Ada"), "", {},
                                   [&](int i) { chosen.push_back(i); });
    Settle();
    EXPECT_EQ(m_client.Shows("<b>Ada"), count > 0);
    Play(count ? "+ Down tap\n+ Down tap\n+ Enter tap" : "+ Enter tap");
  }
  EXPECT_THAT(chosen, ElementsAre(2, -1));
}

TEST_F(ScreenManagerTest, AnErrorReachesThePlayerAndIsConfirmed) {
  ClientFlow& flow = Main::Instance->ClientFlow();
  LocalizationDB::SetActiveLanguage(LanguageID::BrazilianPortuguese);
  flow.SetTestError(ZanterResult::Code::NetworkFlow_ConnectionTimeout, 611, false);
  Play("+ see O servidor do jogo não responde\n+ see [611]\n+ see 611000\n+ see Build CL");
  EXPECT_EQ(flow.CurrentStateName(), "StateError");
  Play("+ Enter tap");
  EXPECT_EQ(flow.CurrentStateName(), "Idle");
  EXPECT_FALSE(m_screens.GetScreenByType(ScreenType::ZanterResultError));
}

TEST_F(ScreenManagerTest, GameplayPopupsOpenAndCloseAsTheirEffectsDefine) {
  PopupGameModeEffect modal;
  modal.m_Type = GameplayPopupType::Modal;
  modal.m_PopupTitleTevraID = 532;
  modal.m_DurationBeforeDisplaying = 1;
  modal.m_ButtonAppearanceDelay = 2;
  AnimatedPopupGameModeEffect overlay;
  overlay.m_PopupId = 7;
  overlay.m_WaitUntilModalPopupClose = true;
  overlay.LaunchEffect(m_client.GetWorld());
  modal.LaunchEffect(m_client.GetWorld());
  EventsContainer::UI::FireHideAnimatedPopup(8);
  Settle();
  EXPECT_FALSE(m_client.Shows("First steps"));
  Play("+ see First steps\n+ Escape tap");
  EXPECT_FALSE(m_client.Shows("Continue"));
  EXPECT_TRUE(m_screens.IsScreenOpen(ScreenType::PopupAnimatedOverlay));
  Play("+ click PopupModal/btnContinue");
  EXPECT_FALSE(m_screens.GetScreenByType(ScreenType::PopupModal));
  EXPECT_FALSE(m_screens.GetScreenByType(ScreenType::PopupAnimatedOverlay));
}

TEST_F(ScreenManagerTest, HintsOfTheLoadingScreenNeverRepeat) {
  m_client.m_servers->m_result.reset();  // the search finds no match, so the loading screen stays
  ASSERT_TRUE(Main::Instance->ClientFlow().LaunchTutorialMatchmaking());
  m_screens.ShowLoadingScreen(true);
  m_page = &m_screens.GetScreenByType(ScreenType::Loading)->GetNode();
  EXPECT_EQ(At<LocalizedUIText>("Title").Text(), "First steps");
  const auto hints = [&](bool tutorial, int count) {
    At<ScreenLoading>(".").SetLoadingHint(tutorial);
    std::vector<int32_t> seen;
    for (m_client.RunFrames(90); std::ssize(seen) < count; m_client.RunFrames(181)) {
      seen.push_back(At<LocalizedUIText>("LoadingText").LocalizedID);
    }
    return seen;
  };
  EXPECT_THAT(hints(true, 5), ElementsAre(528, 529, 530, 531, 528));
  const std::vector<int32_t> others = hints(false, 15);
  EXPECT_EQ(std::ranges::adjacent_find(others), others.end());
}

TEST_F(ScreenManagerTest, TheSurveyCanBeDeclinedPermanently) {
  m_screens.OpenScreen(ScreenType::Survey);
  Play("+ click btnNever");
  EXPECT_FALSE(m_screens.GetScreenByType(ScreenType::Survey));
  EXPECT_FALSE(Main::OnlineManager()->PlayerSlotModule()->Preferences().m_CanShowSurveyAgain);
}

TEST_F(ScreenManagerTest, TheWatermarkNamesThePlayerOrARandomId) {
  m_page = &m_screens.GetNode();
  m_screens.RegenWatermark();
  EXPECT_FALSE(m_client.Shows("Confidential"));  // the watermark is off in this build
  auto& generator = At<WatermarkTextureGenerator>("WatermarkGenerator");
  const Label& label = At<Label>("WatermarkGenerator/textField");
  generator.GenerateRenderTexture("");
  EXPECT_THAT(label.Text(),
              testing::ContainsRegex("^Morvane-Confidential: userid:[0-9a-t]{8}(-[0-9a-t]{4}){2}-[0-9a-t]{12} - "));
  generator.GenerateRenderTexture("Ada : 1");
  EXPECT_EQ(label.Text().size(), 500 * std::string("Morvane-Confidential:Ada : 1 - ").size());
}

TEST(ScreenManagerMonitorTest, ReportsEachNewScreenOnceWithWholeSeconds) {
  ScreenManagerMonitor monitor;
  std::string reports;
  monitor.ScreenChanged.Add(Bind(&monitor, [&](ScreenType from, ScreenType to, int32_t seconds) {
    reports += Format("{0}>{1} {2}, ", from, to, seconds);
  }));
  monitor.OnNewScreenReady(ScreenType::MainMenu, 1);
  monitor.OnNewScreenReady(ScreenType::MainMenu, 2);
  monitor.OnNewScreenReady(ScreenType::Scoreboard, 3);
  monitor.Terminate(3.9);
  EXPECT_EQ(reports, "None>MainMenu 1, MainMenu>None 2, ");
}

TEST(OpenHyperlinkTest, TheProfileIdIsOneMoreParameter) {
  EXPECT_EQ(OpenHyperlink::WithUid("https://a.test", "a b&c"), "https://a.test?UID=a%20b%26c");
  EXPECT_EQ(OpenHyperlink::WithUid("https://a.test?", "1-2"), "https://a.test?UID=1-2");
  EXPECT_EQ(OpenHyperlink::WithUid("https://a.test?x=1", "1"), "https://a.test?x=1&UID=1");
}

}  // namespace
