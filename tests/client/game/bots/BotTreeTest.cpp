#include "client/game/bots/tree/BotActions.h"
#include "client/game/bots/tree/BotConditions.h"
#include "client/game/bots/tree/MapTasks.h"
#include "client/game/bots/tree/WeightedRandomSelector.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

/// Adds its letter to the trace when it runs.
struct Marking : ActionTask {
  Marking(std::string& trace, char letter, TaskStatus result) : m_trace(trace), m_letter(letter), m_result(result) {}
  TaskStatus OnUpdate() override {
    m_trace += m_letter;
    return m_result;
  }
  std::string& m_trace;
  char m_letter;
  TaskStatus m_result;
};

/// Runs the selector many times. Returns how often each order of its children occurred.
std::map<std::string, int> Orders(const std::vector<float>& weights, TaskStatus result) {
  std::string trace;
  WeightedRandomSelector selector;
  selector.m_ChildWeights.m_ChildWeights = weights;
  for (const char letter : {'a', 'b', 'c'}) selector.AddChild(std::make_unique<Marking>(trace, letter, result));
  std::map<std::string, int> orders;
  for (int draw = 0; draw < 10'000; ++draw) {
    trace.clear();
    selector.Tick();
    ++orders[trace];
  }
  return orders;
}

TEST(BotTreeTest, ChildrenAreSelectedInProportionToTheirWeights) {
  auto first = Orders({3, 0, 1, 50}, TaskStatus::Success);  // there is no child for the last weight
  EXPECT_NEAR(first["a"], 7500, 150);
  EXPECT_EQ(first["a"] + first["c"], 10'000);

  auto all = Orders({1, 2, 7}, TaskStatus::Failure);
  EXPECT_EQ(all.size(), 6u);
  EXPECT_NEAR(all["cba"], 10'000 * 0.7 * 2 / 3, 150);
  EXPECT_NEAR(all["acb"], 10'000 * 0.1 * 7 / 9, 100);
  EXPECT_EQ(Orders({0, -1}, TaskStatus::Success)[""], 10'000);
}

TEST(BotTreeTest, AResetKeepsChildrenOwnerAndTheListedFields) {
  BehaviorRunner runner;
  ChainAbilityDecorator chain;
  chain.AddChild(std::make_unique<LaunchAbilityTask>());
  chain.Awake(runner);
  chain.m_Mode = ChainAbilityDecorator::Mode::ForceAll;
  chain.m_TargetVariable.m_Name = chain.m_EndOnChainWindow.m_Name = "combo";
  chain.Reset();
  EXPECT_EQ(chain.m_Mode, ChainAbilityDecorator::Mode::Random);
  EXPECT_EQ(chain.m_TargetVariable.m_Name, "");
  EXPECT_EQ(chain.m_EndOnChainWindow.m_Name, "combo");
  EXPECT_EQ(chain.Children().size(), 1u);
  EXPECT_EQ(chain.Owner(), &runner);
}

TEST(BotTreeTest, DirectionsAreComparedInDegrees) {
  CompareDirectionCondition compare;
  compare.m_Direction = Vec3{1, 0, 0};
  compare.m_CompareTo = Vec3{0, 0, 1};
  compare.m_ToleranceAngle = 90;
  EXPECT_EQ(compare.Tick(), TaskStatus::Success);
  compare.m_ToleranceAngle = 89;
  EXPECT_EQ(compare.Tick(), TaskStatus::Failure);
}

TEST(BotTreeTest, AResetConditionHasItsDefaults) {
  TargetCondition near;
  near.m_Distance = 40;
  near.m_SelectionCriteria = TargetCondition::SelectionCriteria::Greater;
  near.Reset();
  EXPECT_EQ(near.m_Distance, 5);
  EXPECT_EQ(near.m_SelectionCriteria, TargetCondition::SelectionCriteria::Lower);

  WasAttackedByTargetCondition attacked;
  attacked.m_TimeWindow = 9;
  attacked.Reset();
  EXPECT_EQ(attacked.m_TimeWindow, 9) << "it has no reset";
}

}  // namespace
