#pragma once
#include "client/vfx/data/FXPoolInfo.h"
#include "engine/content/Asset.h"
#include "engine/math/Vec3.h"

#include <vector>

namespace Engine {
class Node;
}

namespace Zanter {

class AISettings;
class AbilityStatePoolSettings;
class AnimationSettings;
class AppliedMovementSettings;
class BrainSettings;
class DroneAttributesAsset;
class GameModeConfig;
class GlobalAbilitySettings;
class InputSettings;
class LocalAwarenessSettings;
class OnlineCustomizationSettings;
class PlayerForceBundle;
class PlayerVelocityAndDraftFX;
class ProtoAttributesAsset;
class StatusEffectSettings;
class TeamCustomizationSettings;
class TelegraphSettings;

/// The numbers, settings and templates of the game that belong to no single part of it. The main scene gives one to
/// Main, and nobody changes it.
class GlobalConfigsAsset : public Asset {
public:
  /// The effect of an impact that is at least so strong, from 0 to 1.
  struct ImpactVfxLevel {
    float m_MinImpactRatio = 0;
    FXPoolInfo m_ImpactVfx;
    static void Describe(Schema<ImpactVfxLevel>& schema);
  };

  // Settings that have an asset of their own
  Ref<AISettings> m_AISettings;
  Ref<AbilityStatePoolSettings> m_AbilityStatePoolSettings;
  Ref<AnimationSettings> m_AnimationSettings;
  Ref<AppliedMovementSettings> m_AppliedMovementSettings;
  Ref<BrainSettings> m_BrainSettings;
  Ref<DroneAttributesAsset> m_droneAttributesAsset;
  Ref<GameModeConfig> m_GameModeConfig;
  Ref<GlobalAbilitySettings> m_GlobalAbilitySettings;
  Ref<InputSettings> m_InputSettings;
  Ref<LocalAwarenessSettings> m_LocalAwarenessSettings;
  Ref<OnlineCustomizationSettings> m_OnlineCustomizationSettings;
  Ref<PlayerForceBundle> m_playerForceBundleAsset;
  Ref<ProtoAttributesAsset> m_protoAttributesAsset;
  Ref<StatusEffectSettings> m_StatusEffectSettings;
  Ref<TeamCustomizationSettings> m_TeamCustomizationSettings;
  Ref<TelegraphSettings> m_TelegraphSettings;

  // Templates
  Ref<Node> m_humanPlayerTemplate;
  Ref<Node> m_ballModelTemplate;
  Ref<Node> m_TrailTemplate;
  Ref<PlayerVelocityAndDraftFX> m_VelocityAndDraftFXTemplate;

  // Skaters
  float m_PlayerPhysicRadius = 0.25f;
  float m_PlayerForwardSmoothingSpeed = 10;
  float m_PlayerWheelSizeOffset = 0;
  bool m_EnableFeetIk = true;
  float m_FeetIkBlendOutDistance = 0.08f;
  float m_FeetIkBlendOutFactor = 20;
  bool m_EnableToeAdjust = true;
  float m_ToeAdjustMaxAngle = 30;  // degrees
  float m_ToeAdjustBlendOutDistance = 0.2f;

  // Effects
  std::vector<ImpactVfxLevel> m_ImpactVfxLevels;
  bool m_VelocityFxOnlyOnLocalPlayer = false;
  float m_VelocityFxVerticalOffset = 0;
  float m_BaseVelocityFXHorizontalOffset = 0.15f;
  float m_MinSpeedForVelocityAndDraftFX = 10;  // m/s
  float m_AirDraftFXOrientationSmoothing = 0.6f;

  // Ball
  float m_BallRadius = 0.2f;
  Vec3 m_BallAttachToHandScale{0.25f, 0.25f, 0.25f};
  float m_BallDetachBlendTime = 0.5f;
  float m_PreventBallPickupAfterPickupDuration = 1;

  // Replays, in seconds
  float m_ReplayRewindDuration = 5;
  float m_ReplayFastForwardDuration = 0.033f;

  // Input
  bool m_EnableKeyboardControlsOnStart = true;
  bool m_EnableControlWhenNotFocusedOnStart = false;

  static void Describe(Schema<GlobalConfigsAsset>& schema);
};

}  // namespace Zanter
