#include "base/events/UIEvents.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/ui/flow/postmatch/PopupProgression.h"
#include "client/ui/flow/postmatch/UIProgressionWidget.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/canvas/widgets/Slider.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/screens/ScreensFixture.h"

namespace {

class ProgressionScreensTest : public ScreensFixture {
protected:
  /// Changes the player's points as a match would.
  void Move(int64_t from, int64_t to) {
    m_tracker.AddTrophyPoints(-10000);
    m_tracker.AddTrophyPoints(from);
    m_tracker.AddTrophyPoints(to - from);
  }
  UIProgressionWidget& ShowWidget(bool isAnimated) {
    if (m_page) DestroyNow(*m_page);
    UIProgressionWidget& widget = *ShowFile("Templates/Screens/Progression/Widget")->Find<UIProgressionWidget>();
    widget.Initialize(isAnimated);
    return widget;
  }
  /// Returns the points at which the level starts, and how far each tier is filled in percent. The current tier also
  /// shows the player's points.
  std::string Bar() {
    std::string text = m_page->Child("bar")->Children().front()->Child("points")->Find<Label>()->Text() + ":";
    for (const Ref<Slider>& tier : m_page->FindAll<Slider>()) {
      if (!tier->GetNode().Parent()->IsActive()) continue;
      text += Format(" {0:0}", tier->Value() * 100);
      if (tier->IsActive()) text += Format("@{0}", tier->GetNode().Find<Label>(In::Children)->Text());
    }
    return text;
  }

  PlayerStatsTracker& m_tracker = Main::Instance->PlayerStatsTracker();
};

TEST_F(ProgressionScreensTest, TheBarRunsFromThePreviousPointsToTheCurrentOnesASecondForEachTier) {
  const struct {
    int64_t m_from, m_to;
    const char *m_before, *m_after;
    int m_seconds, m_sounds;
  } cases[] = {
      {150, 225, "0: 100 50@150 0", "0: 100 100 25@225", 2, 2},
      {290, 375, "0: 100 100 90@290", "300: 50@375 0 0", 2, 2},
      {280, 300, "0: 100 100 80@280", "300: 0@300 0 0", 2, 1},
      {375, 360, "300: 50@375 0 0", "300: 40@360 0 0", 1, 0},
      {2370, 2400, "1500: 100 100 90@2370", "1500: 100 100 100", 1, 1},
      {2400, 2400, "1500: 100 100 100", "1500: 100 100 100", 0, 0},
  };
  struct Counter : HubSubscriber {
    void Count() { ++m_count; }
    int m_count = 0;
  } sounds;
  EventsContainer::UI::ProgressionAnimationFinished.Subscribe<&Counter::Count>(&sounds);
  for (const auto& test : cases) {
    sounds.m_count = 0;
    Move(test.m_from, test.m_to);
    UIProgressionWidget& widget = ShowWidget(true);
    EXPECT_EQ(Bar(), test.m_before);
    widget.PlayProgressWidgetAnimation();
    m_client.RunFrames(test.m_seconds * 60 + 5);
    EXPECT_EQ(Bar(), test.m_after);
    EXPECT_EQ(sounds.m_count, test.m_sounds) << test.m_from;
    ShowWidget(false);
    EXPECT_EQ(Bar(), test.m_after);
  }
  EventsContainer::UI::ProgressionAnimationFinished.Unsubscribe<&Counter::Count>(&sounds);
}

TEST_F(ProgressionScreensTest, ARunningBarIsNotRestartedAndSurvivesAChangeOfLanguage) {
  Move(290, 375);
  UIProgressionWidget& widget = ShowWidget(true);
  widget.PlayProgressWidgetAnimation();
  widget.PlayProgressWidgetAnimation();
  EXPECT_THAT(m_log.Lines(), HasSubstr("Progress bar animation is already running."));
  LocalizationDB::SetActiveLanguage(LanguageID::BrazilianPortuguese);
  m_client.RunFrames(150);
  EXPECT_EQ(Bar(), "300: 50@375 0 0");
  EXPECT_TRUE(m_client.Shows("Liga de Rua"));
}

TEST_F(ProgressionScreensTest, ThePopupScrollsToThePlayerOrToTheUnlockThatWasAskedFor) {
  const UnlockData* skin = m_tracker.ProgressionCalculator().GetLastUnlock(UnlockData::UnlockType::Skin);
  const struct {
    int64_t m_points;
    std::any m_info;
    float m_position;
    bool m_mentionsSkin;
  } cases[] = {{50, {}, 0, false}, {50, skin, 1, true}, {2350, {}, 1, true}, {2400, {}, 1, false}};
  for (const auto& test : cases) {
    Move(0, test.m_points);
    m_screens.DestroyAllScreens(false, false);
    m_screens.OpenScreen(ScreenType::PopupProgression, test.m_info);
    m_client.RunFrames(70);
    const Node& popup = m_screens.GetScreenByType(ScreenType::PopupProgression)->GetNode();
    EXPECT_NEAR(popup.Find<ScrollView>(In::Children)->Position().x, test.m_position, 0.01) << test.m_points;
    EXPECT_EQ(m_client.Shows("All black"), test.m_mentionsSkin) << test.m_points;
  }
  EXPECT_THAT(m_log.Lines(), testing::Not(HasSubstr("PopupProgression")));
}

TEST_F(ProgressionScreensTest, ThePopupFollowsAPadAtOnce) {
  m_screens.OpenScreen(ScreenType::PopupProgression);
  Play("+0.3 PadRight tap\n+ PadRight tap\n+ PadRight tap\n+1 PadRight tap");
  EXPECT_TRUE(m_client.Shows("All black"));
  const Node& popup = m_screens.GetScreenByType(ScreenType::PopupProgression)->GetNode();
  EXPECT_FLOAT_EQ(popup.Find<ScrollView>(In::Children)->Position().x, 1) << "the text is wider than its button";
}

TEST_F(ProgressionScreensTest, ThePopupFollowsTheMouseWheelAtOnce) {
  m_screens.OpenScreen(ScreenType::PopupProgression);
  Play("+0.4 mouse 0.5 0.5\n+ MouseWheel -1\n+1 mouse 0.5 0.4");
  const Node& popup = m_screens.GetScreenByType(ScreenType::PopupProgression)->GetNode();
  EXPECT_GT(popup.Find<ScrollView>(In::Children)->Position().x, 0);
}

TEST_F(ProgressionScreensTest, AfterASkatersCardNoButtonBehindThePopupIsSelected) {
  m_screens.OpenScreen(ScreenType::MainMenu);
  m_screens.OpenScreen(ScreenType::PopupProgression);
  // The mouse has scrolled away from the item that was selected, and then the player takes the pad.
  Play("+0.5 mouse 0.5 0.5\n+ MouseWheel -30\n+ click info\n+ wait HeroOverview\n+0.5 PadB tap\n+0.5 PadA tap");
  EXPECT_TRUE(m_screens.IsScreenOpen(ScreenType::MainMenu));
  EXPECT_FALSE(m_screens.IsScreenOpen(ScreenType::CharacterSelection));
}

}  // namespace
