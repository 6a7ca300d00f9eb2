#pragma once
#include "engine/behaviour/Task.h"
#include "engine/math/Random.h"
#include "shared/bots/data/AbilityAIMetadata.h"

#include <deque>

namespace Zanter {

/// Tries its children until one succeeds, in an order that is drawn anew at each start: the heavier, the earlier. A
/// child without a weight above 0 never runs.
class WeightedRandomSelector : public CompositeTask {
public:
  /// By child.
  struct WeightList {
    std::vector<float> m_ChildWeights;
    std::vector<AbilityAIMetadata::AbilityType> m_Abilities;
    static void Describe(Schema<WeightList>& schema);
  };

  bool m_AbilityBased = false;  // weighs each child as the bot weighs its ability
  WeightList m_ChildWeights;

  bool CanExecute() const override {
    return !m_ChildrenExecutionOrder.empty() && m_ExecutionStatus != TaskStatus::Success;
  }
  int32_t CurrentChildIndex() const override { return m_ChildrenExecutionOrder.front(); }
  void OnChildExecuted(TaskStatus status) override;

  static void Describe(Schema<WeightedRandomSelector>& schema);

private:
  void OnAwake() override;
  void OnStart() override { DrawOrder(); }
  void OnConditionalAbort(int32_t) override;
  void OnEnd() override;

  void WeighAbilities();
  void DrawOrder();

  std::vector<float> m_AbilityBasedWeights;
  std::deque<int32_t> m_ChildrenExecutionOrder;
  TaskStatus m_ExecutionStatus = TaskStatus::Inactive;
  Random m_random;
};

}  // namespace Zanter
