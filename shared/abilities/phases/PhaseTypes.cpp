// Reflection data for the phases of abilities.
#include "engine/type/Schema.h"
#include "shared/abilities/phases/PhaseDataContainer.h"

namespace Zanter {

void BasePhaseData::Describe(Schema<BasePhaseData>& schema) {
  schema.Fields<&BasePhaseData::m_FullDuration, &BasePhaseData::m_TimeRange>();
}

void TagsPhaseData::Describe(Schema<TagsPhaseData>& schema) { schema.Fields<&TagsPhaseData::m_Tags>(); }

void PhysicPhaseData::Describe(Schema<PhysicPhaseData>& schema) {
  schema.Fields<&PhysicPhaseData::m_DesiredCollisionLayer, &PhysicPhaseData::m_DisableGravity>();
}

void GameplayEffectPhaseData::Describe(Schema<GameplayEffectPhaseData>& schema) {
  schema.Fields<&GameplayEffectPhaseData::m_GameplayEffects>();
}

void FeedbackPhaseData::Describe(Schema<FeedbackPhaseData>& schema) {
  schema.Fields<&FeedbackPhaseData::m_FeedbackIdentifier>();
}

void MovementPhaseData::Describe(Schema<MovementPhaseData>& schema) {
  using T = MovementPhaseData;
  schema.Fields<&T::m_DisplacementType, &T::m_DisplacementBlendType, &T::m_DisplacementCurve, &T::m_UseUnfilteredInput,
                &T::m_UseNormalizedInput, &T::m_SnapshotInput, &T::m_DefaultInput, &T::m_UseReachBillboardTargetMax,
                &T::m_ReachBillboardTargetMax, &T::m_UseSnap, &T::m_SnapTimeRange, &T::m_SnapDistanceAcquired,
                &T::m_SnapDistance, &T::m_MovementDefinition, &T::m_Front, &T::m_Back, &T::m_Right, &T::m_Left,
                &T::m_Up, &T::m_Down, &T::m_RotationType, &T::m_RotationSpeed>();
}

void CameraPhaseData::Describe(Schema<CameraPhaseData>& schema) {
  using T = CameraPhaseData;
  schema.Fields<&T::m_CameraModeType, &T::m_IsFollowingTarget, &T::m_IsFollowingHitDirection,
                &T::m_FollowingHitDirectionSpeed, &T::m_AllowFriendlyTargeting, &T::m_DisableCameraControl,
                &T::m_OverrideFov, &T::m_FovOverride, &T::m_DisableTargetLock, &T::m_DisableAdhesion, &T::m_DoLookAt,
                &T::m_DesiredPovOverride, &T::m_SelectedCameraSplineSource, &T::m_SplineCameraIdentifier,
                &T::m_SplineTravelSpeed, &T::m_HideHudOnSpline, &T::m_SplineMode, &T::m_SplinePlayerLocalOffset>();
}

void CollisionPhaseData::Describe(Schema<CollisionPhaseData>& schema) {
  using T = CollisionPhaseData;
  schema.Fields<&T::m_WeaponAnchor, &T::m_WeaponColliderCount, &T::m_DisplacementCurve, &T::m_IsOverridingCollider,
                &T::m_ColliderPositionOffset, &T::m_ColliderSizeModifier, &T::m_ColliderRadiusModifier>();
}

void DefensePhaseContactData::Describe(Schema<DefensePhaseContactData>& schema) {
  using T = DefensePhaseContactData;
  schema.Fields<&T::m_AttackTypes, &T::m_Invulnerable, &T::m_PercentageDamageReduction, &T::m_ForceNoReaction,
                &T::m_ContactSuccessAngle>();
  schema.Optional<&T::m_ContactResultSuccessAbilityData, &T::m_ContactResultFailureAbilityData>();
}

void DefensePhaseData::Describe(Schema<DefensePhaseData>& schema) {
  using T = DefensePhaseData;
  schema.Fields<&T::m_DefaultDefensePhaseContactData, &T::m_OverrideDefensePhaseContactData>();
}

void AnimationGameplayParameter::Describe(Schema<AnimationGameplayParameter>& schema) {
  using T = AnimationGameplayParameter;
  schema.Fields<&T::m_Parameter, &T::m_Value, &T::m_IsEnum>();
}

void PlayableAction::Describe(Schema<PlayableAction>& schema) {
  using T = PlayableAction;
  schema.Fields<&T::m_Layer, &T::m_Priority, &T::m_Parameters, &T::m_POVPlayMode, &T::m_NoTimeExtension,
                &T::m_RestartAnimation, &T::m_OrientSpineToCameraDirection, &T::m_SpineMovementReduction,
                &T::m_SpineMovementReductionFactor>();
}

void AnimationPhaseData::Describe(Schema<AnimationPhaseData>& schema) {
  schema.Fields<&AnimationPhaseData::m_PlayableActions>();
}

void PhaseDataContainer::Describe(Schema<PhaseDataContainer>& schema) {
  using T = PhaseDataContainer;
  schema.Fields<&T::m_HasInfiniteDuration, &T::m_Duration, &T::m_PhaseTags, &T::m_CancelPhaseTags,
                &T::m_MovementPhaseOverride, &T::m_CollisionPhaseData, &T::m_DefensePhaseOverride,
                &T::m_GameplayEffectPhaseData, &T::m_CameraPhaseOverride, &T::m_PhysicsPhaseOverride,
                &T::m_AnimationPhaseData, &T::m_FeedbackPhaseData>();
}

}  // namespace Zanter
