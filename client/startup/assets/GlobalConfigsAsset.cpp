#include "client/startup/assets/GlobalConfigsAsset.h"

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
}

}  // namespace Zanter
