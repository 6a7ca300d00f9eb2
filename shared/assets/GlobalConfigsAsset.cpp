#include "shared/assets/GlobalConfigsAsset.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void GlobalConfigsAsset::ImpactVfxLevel::Describe(Schema<ImpactVfxLevel>& schema) {
  schema.Fields<&ImpactVfxLevel::m_MinImpactRatio, &ImpactVfxLevel::m_ImpactVfx>();
}

void GlobalConfigsAsset::Describe(Schema<GlobalConfigsAsset>& schema) {
  using T = GlobalConfigsAsset;
  schema.Fields<
      &T::m_AISettings, &T::m_AbilityStatePoolSettings, &T::m_AnimationSettings, &T::m_AppliedMovementSettings,
      &T::m_BrainSettings, &T::m_droneAttributesAsset, &T::m_GameModeConfig, &T::m_GlobalAbilitySettings,
      &T::m_InputSettings, &T::m_LocalAwarenessSettings, &T::m_OnlineCustomizationSettings,
      &T::m_playerForceBundleAsset, &T::m_protoAttributesAsset, &T::m_StatusEffectSettings,
      &T::m_TeamCustomizationSettings, &T::m_TelegraphSettings, &T::m_humanPlayerTemplate, &T::m_ballModelTemplate,
      &T::m_TrailTemplate, &T::m_VelocityAndDraftFXTemplate, &T::m_PlayerPhysicRadius,
      &T::m_PlayerForwardSmoothingSpeed, &T::m_PlayerWheelSizeOffset, &T::m_EnableFeetIk, &T::m_FeetIkBlendOutDistance,
      &T::m_FeetIkBlendOutFactor, &T::m_EnableToeAdjust, &T::m_ToeAdjustMaxAngle, &T::m_ToeAdjustBlendOutDistance,
      &T::m_ImpactVfxLevels, &T::m_VelocityFxOnlyOnLocalPlayer, &T::m_VelocityFxVerticalOffset,
      &T::m_BaseVelocityFXHorizontalOffset, &T::m_MinSpeedForVelocityAndDraftFX, &T::m_AirDraftFXOrientationSmoothing,
      &T::m_BallRadius, &T::m_BallAttachToHandScale, &T::m_BallDetachBlendTime,
      &T::m_PreventBallPickupAfterPickupDuration, &T::m_ReplayRewindDuration, &T::m_ReplayFastForwardDuration,
      &T::m_EnableKeyboardControlsOnStart, &T::m_EnableControlWhenNotFocusedOnStart>();
  schema.Fields<&T::m_GroundNormalAngleLimit, &T::m_GroundNormalLerpCurve,
                &T::m_PlayerForwardSmoothingLimitToUseAngleAxis, &T::m_IdleTimeBelowSpeedToBlockMovement,
                &T::m_IdleMinSpeedToBlockMovement, &T::m_IdleVelocityDecaySpeed, &T::m_TurnRatioLerpSpeed,
                &T::m_UseDefaultAnimationController>();
  schema.Fields<&T::m_AirDraftFXHorizontalOffset, &T::m_EnableVFX, &T::m_EnableVFXDebug>();
  schema.Fields<&T::m_BallAttachToHandOffset, &T::m_BallDrag, &T::m_BallAdditionalGravity, &T::m_GrabBallDistance,
                &T::m_PreCatchDistance, &T::m_EnableInterceptMechanic>();
  schema.Fields<&T::m_ReplayBaseDuration, &T::m_ReplayRecordedTime, &T::m_ReplayPauseStep>();
  schema.Fields<&T::m_ImpactDistance, &T::m_FriendlyFireImpactForceMultiplier, &T::m_ImpactVelocityDifferenceModifier,
                &T::m_ImpactVectorMaxMagnitude, &T::m_MaxImpactForce, &T::m_ImpactVibrationDuration,
                &T::m_ImpactPointsOfDamage, &T::m_TumbleTimeToStopMovement, &T::m_TumbleTimeToGetUp,
                &T::m_TumbleInvincibilityTimePostGetUp, &T::m_StaggerSlowDownPercentage, &T::m_StaggerDuration,
                &T::m_DownDuration, &T::m_ContactForceMaxDistance, &T::m_ContactForceValue, &T::m_HighSpeedPercentage,
                &T::m_RelativeSpeedMaximum, &T::m_DotThresholdBackwardPosition, &T::m_ContactForceOverDistance,
                &T::m_ContactForceOverSpeed, &T::m_ContactForceHighSpeeds, &T::m_ContactForceRelativeSpeedPercentage,
                &T::m_ShakeRatioMultiplier, &T::m_ShakeDurationMultiplier,
                &T::m_RayIntersectionColliderScalingMultiplier>();
  schema.Fields<&T::m_HurtActionBlocker, &T::m_GhostActionBlocker, &T::m_AirStateActionBlocker,
                &T::m_ArenaEntranceActionBlocker, &T::m_FallingActionBlockers, &T::m_StaggeredActionBlockers,
                &T::m_HurtActionStoppers>();
  schema
      .Fields<&T::m_DraftForce, &T::m_DraftMaxCombinedForce, &T::m_DraftMaxDistance, &T::m_DraftMaxConeAngle,
              &T::m_DraftDrafterMaxSpeed, &T::m_DraftMaxPlayerAngle, &T::m_DraftPlayerToDrafterVectorInfluence,
              &T::m_DraftDistanceMultiplierCurve, &T::m_DraftConeAngleMultiplierCurve,
              &T::m_DraftDrafterSpeedMultiplierCurve, &T::m_DraftPlayerAngleMultiplierCurve, &T::m_IsWhipActive,
              &T::m_WhipMaxDistance, &T::m_WhipMaxForwardAngleDifference, &T::m_WhipMaxPlayerToPlayerAngleDifference>();
  schema.Fields<&T::m_ConnectionTimeout, &T::m_DroneAdditionalDelay>();
  schema.Optional<&T::m_ContactResolutionSettings, &T::m_DefaultPawnSettings, &T::m_dronePlayerTemplate,
                  &T::m_academyTemplate, &T::m_DebugMenuTemplate>();
}

}  // namespace Zanter
