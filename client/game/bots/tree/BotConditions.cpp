#include "client/game/bots/tree/BotConditions.h"

namespace Zanter {

void AbilityFailureCondition::Describe(Schema<AbilityFailureCondition>& schema) {
  using T = AbilityFailureCondition;
  schema.Fields<&T::m_FailFlagInput, &T::m_Flags, &T::m_Operation>();
}

void AbilityTagCondition::Describe(Schema<AbilityTagCondition>& schema) {
  using T = AbilityTagCondition;
  schema.Fields<&T::m_Target, &T::m_Tags, &T::m_CheckMode>();
}

void AIActiveAbilityCondition::Describe(Schema<AIActiveAbilityCondition>& schema) {
  schema.Fields<&AIActiveAbilityCondition::m_Ability>();
}

void CaptureDetourCondition::Describe(Schema<CaptureDetourCondition>& schema) {
  using T = CaptureDetourCondition;
  schema.Fields<&T::m_LinkedZone1, &T::m_LinkedZone2>();
}

void CombatResolveCondition::Describe(Schema<CombatResolveCondition>& schema) {
  using T = CombatResolveCondition;
  schema.Fields<&T::m_Resolve, &T::m_Comparator, &T::m_TargetType>();
}

void GameplayAttributeCondition::Describe(Schema<GameplayAttributeCondition>& schema) {
  using T = GameplayAttributeCondition;
  schema.Fields<&T::m_Attribute, &T::m_Operation, &T::m_CompareWith, &T::m_ComparandType>();
}

void LKPMonitorTask::Describe(Schema<LKPMonitorTask>& schema) {
  using T = LKPMonitorTask;
  schema.Fields<&T::m_ExecutionMode, &T::m_LKPValueCompare, &T::m_LKPValue, &T::m_TargetType>();
}

void TargetCondition::Describe(Schema<TargetCondition>& schema) {
  using T = TargetCondition;
  schema.Fields<&T::m_ConditionType, &T::m_Distance, &T::m_SelectionCriteria, &T::m_TargetType>();
}

void WasAttackedByTargetCondition::Describe(Schema<WasAttackedByTargetCondition>& schema) {
  schema.Fields<&WasAttackedByTargetCondition::m_TimeWindow>();
}

}  // namespace Zanter
