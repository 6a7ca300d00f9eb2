#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/hud/map/UIOffScreenIndicator.h"
#include "engine/data/Picture.h"
#include "engine/render/Renderer.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/TutorialPlayer.h"
#include "tests/scenarios/tutorial/ModeMatch.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

constexpr uint32_t Learner = 1, Coach = 2;

struct Lesson : ModeMatch {
  explicit Lesson(const Controls& controls = Controls::KeysAndMouse(), const Setup& setup = {})
      : ModeMatch("Map_Fortress", GameModeType::Tutorial, setup), m_player(m_client, controls, [this] { Frame(); }) {}

  void Kill(uint32_t id) { SkaterOf(id).Abilities().Attributes().m_Health.m_Value = 0; }

  TutorialPlayer m_player;
};

class TutorialTest : public testing::TestWithParam<Controls> {};

TEST_P(TutorialTest, EachWorkshopStartsAndEndsOnceThoughAQuarterIsLost) {
  Lesson lesson(GetParam());
  ASSERT_TRUE(lesson.RunUntil(LocalMatch::LocalPawn));
  lesson.m_server->Trigger("net latency=40 jitter=20 loss=25 duplicate=1 reorder=1");
  EXPECT_TRUE(lesson.m_player.PlayThrough());
  EXPECT_EQ(lesson.m_player.m_story, TutorialPlayer::WholeStory);
  EXPECT_THAT(lesson.m_errors, testing::IsEmpty());
}

/// Saves pictures: PICTURES=folder test-scenarios-tutorial --gtest_also_run_disabled_tests --gtest_filter='*Pictures*'
TEST_P(TutorialTest, DISABLED_Pictures) {
  Lesson lesson(GetParam(), {.m_draws = true});
  lesson.m_player.m_lookAt = [&](const std::string& moment) {
    const Buffer png = WritePng(Renderer::Of(lesson.m_client.GetWorld()).Capture().value());
    EXPECT_TRUE(Files(std::getenv("PICTURES")).WriteAtomically(GetParam().m_name + moment + ".png", TextOf(png)));
  };
  EXPECT_TRUE(lesson.m_player.PlayThrough());
}

INSTANTIATE_TEST_SUITE_P(, TutorialTest, testing::Values(Controls::KeysAndMouse(), Controls::Pad(), Controls::Touch()),
                         [](const auto& test) { return test.param.m_name; });

TEST(TutorialMishapTest, WhatIsNotTaughtYetDoesNothing) {
  Lesson lesson;
  const Controls keys = Controls::KeysAndMouse();
  ASSERT_TRUE(lesson.m_player.BeginWorkshop());
  const size_t resting = lesson.SkaterOf(Learner).Abilities().ActiveAbilityCount();
  for (const Controls::Gesture& gesture : {keys.m_attack, keys.m_block, keys.m_dodge, keys.m_powers[2]}) {
    lesson.m_player.Hold(gesture, 0.3, 0);
    EXPECT_EQ(lesson.SkaterOf(Learner).Abilities().ActiveAbilityCount(), resting) << gesture.m_begin[0];
  }
}

TEST(TutorialMishapTest, TheLightIsMarkedUntilItIsReached) {
  Lesson lesson;
  ASSERT_TRUE(lesson.m_player.BeginWorkshop());
  const auto light =
      Main::Instance->GameModeItemManager().GetIdentifiedItem<WayPoint>(GameModeItemType::Waypoint, "beacon");
  const auto indicators =
      ScreenManager::Get()->GetScreenByType(ScreenType::Hud)->GetNode().Find<UIOffScreenIndicator>(In::Children);
  EXPECT_TRUE(indicators->TryGetTargetIndicator(light->GetNode()));
  ASSERT_TRUE(lesson.m_player.PlayUntil(1));
  EXPECT_FALSE(indicators->TryGetTargetIndicator(light->GetNode()));
}

TEST(TutorialMishapTest, NoArrowLeadsAwayFromTheCoachInFrontOfThePlayer) {
  Lesson lesson;
  ASSERT_TRUE(lesson.m_player.PlayUntil(2) && lesson.m_player.BeginWorkshop());
  lesson.SkaterOf(Learner).Teleport(lesson.SkaterOf(Coach).Position() - Vec3::Forward * 1.5f);
  lesson.m_player.Wait(0.5);
  const Node& coach = Main::Instance->GameManager()->GetPawnProtoFromNetworkID(Coach)->GetNode();
  const auto indicators =
      ScreenManager::Get()->GetScreenByType(ScreenType::Hud)->GetNode().Find<UIOffScreenIndicator>(In::Children);
  const auto marker = indicators->TryGetTargetIndicatorByType(coach, UIIndicatorType::Objective);
  EXPECT_TRUE(marker->GetNode().IsActive());
  EXPECT_FALSE(marker->IsAtBorder());
}

TEST(TutorialMishapTest, EarlyKillsAndDeathsBlockNothing) {
  Lesson lesson;
  for (int ended = 0; ended < TutorialPlayer::Workshops; ++ended) {
    ASSERT_TRUE(lesson.m_player.PlayUntil(ended)) << lesson.m_player.m_story;
    if (ended % 2) lesson.Kill(Learner);  // between two workshops
    ASSERT_TRUE(lesson.m_player.BeginWorkshop()) << lesson.m_player.m_story;
    if (ended >= 1 && ended <= 4) lesson.Kill(Coach);
    if (ended % 2 == 0) lesson.Kill(Learner);
    // The monitor of this workshop must handle that the coach is dead.
    if (ended == 2) lesson.m_player.Hold(Controls::KeysAndMouse().m_attack, 1);
  }
  EXPECT_TRUE(lesson.m_player.PlayThrough());
  EXPECT_EQ(lesson.m_player.m_story, TutorialPlayer::WholeStory);
}

TEST(TutorialMishapTest, AHeldAttackButtonCountsEachBlow) {
  Lesson lesson;
  ASSERT_TRUE(lesson.m_player.PlayUntil(2) && lesson.m_player.BeginWorkshop());
  lesson.SkaterOf(Learner).Teleport(lesson.SkaterOf(Coach).Position() - Vec3::Forward * 1.5f);
  lesson.m_player.Hold(Controls::KeysAndMouse().m_attack, 2.5);
  EXPECT_EQ(lesson.m_player.m_story, "(1Skate)(2LockOn)(3Attack)");
}

TEST(TutorialMishapTest, APowerCountsOnlyIfItIsNotCancelledWhileAiming) {
  Lesson lesson;
  ASSERT_TRUE(lesson.m_player.PlayUntil(5) && lesson.m_player.BeginWorkshop());
  lesson.m_player.Hold({{"Digit2 down"}, {"X tap"}}, 0.5, 0.5);
  lesson.m_player.Hold({{}, {"Digit2 up"}}, 0, 0.5);
  EXPECT_TRUE(lesson.m_player.m_story.ends_with("(6Power"));
  lesson.m_player.Hold(Controls::KeysAndMouse().m_powers[1], 0.5, 1);
  EXPECT_TRUE(lesson.m_player.m_story.ends_with("(6Power)"));
}

TEST(TutorialMishapTest, TheKeyThatOpensTheMenuClosesIt) {
  Lesson lesson;
  ASSERT_TRUE(lesson.m_player.BeginWorkshop());
  for (const char* key : {"Escape", "PadStart"}) {
    for (const bool isOpen : {true, false}) {
      lesson.m_player.Hold(Controls::Button(key), 0.1, 0.5);
      EXPECT_EQ(ScreenManager::Get()->IsScreenOpen(ScreenType::Options), isOpen) << key;
    }
  }
}

TEST(TutorialMishapTest, APopupThatComesWhileTheMenuIsOpenIsNotLost) {
  Lesson lesson;
  ASSERT_TRUE(lesson.m_player.PlayUntil(1));
  const Controls::Gesture escape = Controls::Button("Escape");
  lesson.m_player.Hold(escape, 0.1, 0.5);
  ASSERT_TRUE(ScreenManager::Get()->IsScreenOpen(ScreenType::Options));
  ASSERT_TRUE(lesson.m_player.BeginWorkshop());
  EXPECT_TRUE(lesson.m_player.PlayUntil(3));
}

TEST(TutorialMishapTest, ThePressThatClosesAPopupStartsNoDodge) {
  Lesson lesson;
  ASSERT_TRUE(lesson.m_player.PlayUntil(5));  // the player has learned to dodge with the same button
  const auto isOpen = [] { return ScreenManager::Get()->IsScreenOpen(ScreenType::PopupModal); };
  ASSERT_TRUE(lesson.m_player.WaitFor(isOpen, 10));
  lesson.m_player.Wait(2);
  lesson.m_player.Hold(Controls::Button("PadA"), 0.1, 0);
  const auto dodges = [&] { return lesson.SkaterOf(Learner).Pawn().HasAllTags(AbilityTags::Dodge); };
  EXPECT_FALSE(lesson.m_player.WaitFor(dodges, 0.5));
  EXPECT_FALSE(isOpen());
}

TEST(TutorialMishapTest, TheCoachCannotKillAnIdlePlayer) {
  Lesson lesson;
  ASSERT_TRUE(lesson.m_player.PlayUntil(3) && lesson.m_player.BeginWorkshop());
  float lowest = 1;
  lesson.m_player.WaitFor([&] { return (lowest = Min(lowest, lesson.SkaterOf(Learner).HealthRatio())) <= 0; }, 45);
  EXPECT_GT(lowest, 0);
  EXPECT_LT(lowest, 0.5f);
  EXPECT_EQ(lesson.m_player.m_story, "(1Skate)(2LockOn)(3Attack)(4Block");
  EXPECT_TRUE(lesson.m_player.PlayUntil(4));
}

}  // namespace
