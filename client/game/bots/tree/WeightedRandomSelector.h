#pragma once
#include "engine/behaviour/Task.h"
#include "engine/math/Random.h"
#include "shared/bots/data/AbilityAIMetadata.h"

#include <deque>

namespace Zanter {

/// Runs its children one after the other until one succeeds. Their order is random and chosen again at each start; a
/// child with a larger weight tends to come earlier. Children whose weight isn't above 0 never run.
class WeightedRandomSelector : public CompositeTask {
public:
  /// Weights and abilities of the children, in the same order as the children.
  struct WeightList {
    std::vector<float> m_ChildWeights;
    std::vector<AbilityAIMetadata::AbilityType> m_Abilities;
    static void Describe(Schema<WeightList>& schema);
  };

  bool m_AbilityBased = false;  // use the bot's weights for the abilities of the children
  WeightList m_ChildWeights;

  bool CanExecute() const override {
    return !m_ChildrenExecutionOrder.empty() && m_ExecutionStatus != TaskStatus::Success;
  }
  int32_t CurrentChildIndex() const override { return m_ChildrenExecutionOrder.front(); }
  void OnChildExecuted(TaskStatus status) override;

  static void Describe(Schema<WeightedRandomSelector>& schema);

private:
  void OnAwake() override;
  void OnStart() override { ShuffleChildren(); }
  void OnConditionalAbort(int32_t) override;
  void OnEnd() override;

  void WeighAbilities();
  void ShuffleChildren();

  std::vector<float> m_AbilityBasedWeights;
  std::deque<int32_t> m_ChildrenExecutionOrder;
  TaskStatus m_ExecutionStatus = TaskStatus::Inactive;
  Random m_random;
};

}  // namespace Zanter
