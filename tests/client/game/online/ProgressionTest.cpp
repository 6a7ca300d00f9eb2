#include "client/game/online/progression/ProgressionCalculator.h"
#include "tests/common/GameContent.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// One level with 3 tiers of 100 points, and one with 2 tiers of 200 points.
class ProgressionCalculatorTest : public testing::Test {
protected:
  ProgressionCalculatorTest() {
    m_configuration.m_Ladders = {{.m_Levels = {{3, 100}, {2, 200}}, .m_CanLosePointsToATier = true}};
    m_calculator.Initialize(m_configuration);
  }
  int64_t After(int64_t points, std::vector<Progression::Reward> rewards) {
    std::vector<const Progression::Reward*> list;
    for (const Progression::Reward& reward : rewards) list.push_back(&reward);
    return m_calculator.IncrementTrophyPoints(points, list);
  }

  Progression::ProgressionConfiguration m_configuration;
  Progression::ProgressionCalculator m_calculator;
};

TEST_F(ProgressionCalculatorTest, PointsHaveTheirPositionOnTheScale) {
  const struct {
    int64_t m_points;
    Progression::ProgressionStep m_step;
    float m_ofTier, m_ofLevel;
    int64_t m_previous, m_next;
  } cases[] = {
      {0, {0, 1, 1}, 0, 0, 0, 100},
      {150, {0, 1, 2}, 0.5f, 0.5f, 100, 200},
      {300, {0, 2, 1}, 0, 0, 200, 500},
      {350, {0, 2, 1}, 0.25f, 0.125f, 300, 500},
      {600, {0, 2, 2}, 0.5f, 0.75f, 500, 700},
      {700, {0, 3, 1}, 0, 0, 500, 700},
      {9000, {0, 3, 1}, 0, 0, 700, 700},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.m_points);
    EXPECT_EQ(*m_calculator.GetProgressionStep(test.m_points), test.m_step);
    EXPECT_EQ(m_calculator.GetTierCompletion(test.m_points), test.m_ofTier);
    EXPECT_EQ(m_calculator.GetLevelCompletion(test.m_points), test.m_ofLevel);
    EXPECT_EQ(m_calculator.GetPreviousTrophyPointsMilestone(test.m_points), test.m_previous);
    EXPECT_EQ(m_calculator.GetNextTrophyPointsMilestone(test.m_points), test.m_next);
  }
  EXPECT_FALSE(m_calculator.GetProgressionStep(-1));
  EXPECT_EQ(m_calculator.GetTrophyPoints(0, 2, 2), 500);
  EXPECT_EQ(m_calculator.GetTrophyPoints(0, 2, 3), -1);
}

TEST_F(ProgressionCalculatorTest, RewardsStayBetweenTheTierAndTheMaximum) {
  EXPECT_EQ(After(350, {{0, -80}}), 300);
  EXPECT_EQ(After(650, {{0, 500}}), 700);
  EXPECT_EQ(After(290, {{0, 30}, {0, -100}}), 220);
  EXPECT_EQ(After(INT64_MAX, {{0, 30}}), 700);
  m_configuration.m_Ladders[0].m_CanLosePointsToATier = false;
  EXPECT_EQ(After(350, {{0, -20}, {0, 5}}), 355);
}

TEST_F(ProgressionCalculatorTest, EachLevelThatIsEnteredUnlocks) {
  const UnlockData* second = &m_configuration.m_Ladders[0].m_Levels[1].m_UnlockData;
  EXPECT_THAT(m_calculator.GetUnlocksBetween(0, 299), IsEmpty());
  EXPECT_THAT(m_calculator.GetUnlocksBetween(299, 300), ElementsAre(second));
  EXPECT_THAT(m_calculator.GetUnlocksBetween(0, 700), ElementsAre(second, second));
  EXPECT_THAT(m_calculator.GetUnlocksBetween(700, 0), IsEmpty());
}

/// The player is a beginner who wins two of eight matches and is second in three.
TEST(ProgressionTest, TheFirstRewardComesOnTheFirstEvening) {
  GameContent content;
  const auto rules = content.Load<Progression::ProgressionConfiguration>("Progression/ProgressionConfiguration");
  Progression::ProgressionCalculator calculator;
  calculator.Initialize(*rules);
  const auto &win = rules->m_Victory, &second = rules->m_SecondPlace, &loss = rules->m_Loss;
  const std::array results{&loss, &second, &win, &loss, &second, &loss, &win, &second};
  const struct {
    int32_t m_level, m_min, m_max;  // number of matches
  } unlocks[] = {{2, 4, 7}, {3, 10, 15}, {4, 21, 29}};
  int64_t points = 0;
  int32_t matches = 0;
  for (const auto& [level, min, max] : unlocks) {
    while (calculator.GetProgressionStep(points)->m_Level < level && matches < 100) {
      std::vector<const Progression::Reward*> rewards{&**results[size_t(matches++) % results.size()]};
      points = calculator.IncrementTrophyPoints(points, rewards);
    }
    EXPECT_TRUE(matches >= min && matches <= max) << level << ": " << matches;
  }
  std::vector<const Progression::Reward*> onlyDefeats(15, &*loss);
  EXPECT_EQ(calculator.GetProgressionStep(calculator.IncrementTrophyPoints(0, onlyDefeats))->m_Level, 2);
}

}  // namespace
