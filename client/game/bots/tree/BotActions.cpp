#include "client/game/bots/tree/BotActions.h"

namespace Zanter {

void AssignTargetOfOpportunityTask::Describe(Schema<AssignTargetOfOpportunityTask>& schema) {
  using T = AssignTargetOfOpportunityTask;
  schema.Fields<&T::m_FightAttitude, &T::m_MaxDistance, &T::m_MinLKPStatus>();
}

void AssignTargetTask::Describe(Schema<AssignTargetTask>& schema) {
  using T = AssignTargetTask;
  schema.Fields<&T::m_TargetType, &T::m_PawnSelector, &T::m_Identifier>();
}

void GetVelocityTask::Describe(Schema<GetVelocityTask>& schema) {
  using T = GetVelocityTask;
  schema.Fields<&T::m_ReferenceSpace, &T::m_QueryTarget, &T::m_OutputValue>();
}

void ApproachTask::Describe(Schema<ApproachTask>& schema) {
  using T = ApproachTask;
  schema.Fields<&T::m_UseAbilityApproximations, &T::m_Ability, &T::m_Distance, &T::m_RandomAngularDeg,
                &T::m_MinRepositionDelay, &T::m_MaxRepositionDelay, &T::m_MinDistanceRatio, &T::m_MaxDistanceRatio>();
}

void FollowTask::Describe(Schema<FollowTask>& schema) {
  using T = FollowTask;
  schema.Fields<&T::m_FollowTarget, &T::m_RepathDistance, &T::m_MinFollowDistance, &T::m_MaxFollowDistance,
                &T::m_UseAngularOffset, &T::m_MinAngularOffSet, &T::m_MaxAngularOffset, &T::m_AllowSideSwapping,
                &T::m_SucceedOnReach, &T::m_AllowSprinting>();
}

void GetPosNearTargetTask::Describe(Schema<GetPosNearTargetTask>& schema) {
  using T = GetPosNearTargetTask;
  schema.Fields<&T::m_OutPosition, &T::m_MaxDistance, &T::m_MinDistance, &T::m_TargetType, &T::m_PreferredDirection,
                &T::m_QueryTarget>();
}

void InputMoveTask::Describe(Schema<InputMoveTask>& schema) { schema.Fields<&InputMoveTask::m_RawInput>(); }

void MoveTask::Describe(Schema<MoveTask>& schema) {
  using T = MoveTask;
  schema.Fields<&T::m_MoveDestination, &T::m_MapIngredientId, &T::m_AllowSprinting, &T::m_TargetType,
                &T::m_ReachDistance>();
}

void PatrolTask::Describe(Schema<PatrolTask>& schema) {
  using T = PatrolTask;
  schema.Fields<&T::m_ResumeFrom, &T::m_OutputOnReached, &T::m_From, &T::m_Mode, &T::m_AllowSprinting, &T::m_TargetType,
                &T::m_TargetIdentifier>();
}

void ScanAreaTask::Describe(Schema<ScanAreaTask>& schema) {
  using T = ScanAreaTask;
  schema.Fields<&T::m_ReachDistance, &T::m_MinWatchingTime, &T::m_MaxWatchingtime, &T::m_MinMoveTime,
                &T::m_MaxMoveTime>();
}

void LookAtTask::Describe(Schema<LookAtTask>& schema) { schema.Fields<&LookAtTask::m_TargetType>(); }

void SetLookAtOffsetTask::Describe(Schema<SetLookAtOffsetTask>& schema) {
  using T = SetLookAtOffsetTask;
  schema.Fields<&T::m_AimStartDelay, &T::m_Ability, &T::m_AbsolutePosition, &T::m_UseAbsolutePosition, &T::m_LeadTarget,
                &T::m_ForceMiss, &T::m_MissOffsetMagnitude>();
}

void GenericCombatInitializerTask::Describe(Schema<GenericCombatInitializerTask>& schema) {
  using T = GenericCombatInitializerTask;
  schema.Fields<&T::m_DefaultRangedAttack, &T::m_DefaultMeleeAttack, &T::m_SelectedAttack, &T::m_AbilityRange>();
}

void GetAttackCountTask::Describe(Schema<GetAttackCountTask>& schema) {
  using T = GetAttackCountTask;
  schema.Fields<&T::m_OutAttackCount, &T::m_Ability, &T::m_Mode>();
}

void GetBotAttributeTask::Describe(Schema<GetBotAttributeTask>& schema) {
  using T = GetBotAttributeTask;
  schema.Fields<&T::m_StoreValue, &T::m_Attribute>();
}

void LaunchAbilityTask::Describe(Schema<LaunchAbilityTask>& schema) {
  using T = LaunchAbilityTask;
  schema.Fields<&T::m_StartRequest, &T::m_FailFlagsOutput, &T::m_EndOnChainWindow>();
}

void MeleeAttackRangeCondition::Describe(Schema<MeleeAttackRangeCondition>& schema) {
  using T = MeleeAttackRangeCondition;
  schema.Fields<&T::m_EvaluationRate, &T::m_AttackProbabilityCurve, &T::m_Ability, &T::m_ClampMinValue>();
}

void SetSharedAbilityRequest::Describe(Schema<SetSharedAbilityRequest>& schema) {
  using T = SetSharedAbilityRequest;
  schema.Fields<&T::m_TargetVariable, &T::m_Values, &T::m_Index, &T::m_SelectRandomIndex>();
}

void ChainAbilityDecorator::Describe(Schema<ChainAbilityDecorator>& schema) {
  using T = ChainAbilityDecorator;
  schema.Fields<&T::m_TargetVariable, &T::m_EndOnChainWindow, &T::m_AbilityList, &T::m_Mode>();
}

}  // namespace Zanter
