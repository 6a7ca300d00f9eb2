#include "client/game/bots/tree/WeightedRandomSelector.h"

#include "base/logging/Logs.h"
#include "client/game/bots/tree/AIBehaviorTree.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/bots/data/BotAttributes.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {

void WeightedRandomSelector::OnAwake() {
  if (const auto* tree = dynamic_cast<BehaviorTree*>(Owner())) m_random = Random(tree->GetWorld().GetRandom().Bits());
  if (m_AbilityBased) WeighAbilities();
}

void WeightedRandomSelector::WeighAbilities() {
  const auto* tree = dynamic_cast<AIBehaviorTree*>(Owner());
  if (!tree || !tree->Pawn()) {
    const auto* other = dynamic_cast<BehaviorTree*>(Owner());
    return Logs::LogError(Logs::Cat::AI,
                          "[WeightedRandomSelector] The ability based weighting is meant the be used on AI only. {0}",
                          other && other->m_Behavior ? other->m_Behavior->Name() : "");
  }
  const auto& abilities = m_ChildWeights.m_Abilities;
  if (abilities.size() != Children().size()) {
    Logs::LogError(Logs::Cat::AI,
                   "[WeightedRandomSelector] There is a mismatch between the number of abilities listed and the number "
                   "of children, this can lead to unexpected behavior. {0}",
                   tree->DebugInfo());
  }
  const PawnProto& bot = *tree->Pawn();
  m_AbilityBasedWeights.assign(Children().size(), 1);
  for (size_t i = 0; i < std::min(abilities.size(), Children().size()); ++i) {
    m_AbilityBasedWeights[i] =
        bot.Settings().m_BotAttributes->GetBotAbilitySelectionWeight(abilities[i], bot.Difficulty());
  }
}

void WeightedRandomSelector::ShuffleChildren() {
  const std::vector<float>& weights = m_AbilityBased ? m_AbilityBasedWeights : m_ChildWeights.m_ChildWeights;
  std::vector<size_t> candidates;
  float sum = 0;
  for (size_t i = 0; i < std::min(weights.size(), Children().size()); ++i) {
    if (!(weights[i] > 0)) continue;
    candidates.push_back(i);
    sum += weights[i];
  }
  m_ChildrenExecutionOrder.clear();
  while (!candidates.empty()) {
    auto picked = candidates.begin();
    for (float rest = m_random.Float(0, sum); picked + 1 != candidates.end(); ++picked) {
      rest -= weights[*picked];
      if (rest <= 0) break;
    }
    m_ChildrenExecutionOrder.push_back(int32_t(*picked));
    sum -= weights[*picked];
    *picked = candidates.back();
    candidates.pop_back();
  }
}

void WeightedRandomSelector::OnChildExecuted(TaskStatus status) {
  if (!m_ChildrenExecutionOrder.empty()) m_ChildrenExecutionOrder.pop_front();
  m_ExecutionStatus = status;
}

void WeightedRandomSelector::OnConditionalAbort(int32_t) {
  m_ExecutionStatus = TaskStatus::Inactive;
  ShuffleChildren();
}

void WeightedRandomSelector::OnEnd() {
  m_ExecutionStatus = TaskStatus::Inactive;
  m_ChildrenExecutionOrder.clear();
}

void WeightedRandomSelector::WeightList::Describe(Schema<WeightList>& schema) {
  using T = WeightList;
  schema.Fields<&T::m_ChildWeights, &T::m_Abilities>();
}

void WeightedRandomSelector::Describe(Schema<WeightedRandomSelector>& schema) {
  using T = WeightedRandomSelector;
  schema.Fields<&T::m_AbilityBased, &T::m_ChildWeights>();
}

}  // namespace Zanter
