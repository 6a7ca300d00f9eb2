#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Curve.h"
#include "engine/math/Vec3.h"
#include "shared/pawn/data/PlayerActionType.h"
#include "shared/vfx/FXPoolInfo.h"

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
class ContactResolutionSettings;
class DroneAttributesAsset;
class GameModeConfig;
class GlobalAbilitySettings;
class InputSettings;
class LocalAwarenessSettings;
class OnlineCustomizationSettings;
class PawnSettings;
class PlayerForceBundle;
class PlayerVelocityAndDraftFX;
class ProtoAttributesAsset;
class StatusEffectSettings;
class TeamCustomizationSettings;
class TelegraphSettings;

/// Settings and templates that are used in several parts of the game. The main scene passes them to Main. They don't
/// change at run time, except that developers can select the animation controller on the match configuration screen.
class GlobalConfigsAsset : public Asset {
public:
  /// The effect of a skater's dash into another one. The first entry is for a slow skater, the second for one that is
  /// faster than 0.5 m/s.
  struct ImpactVfxLevel {
    float m_MinImpactRatio = 0;  // accepted in files, but not used
    FXPoolInfo m_ImpactVfx;
    static void Describe(Schema<ImpactVfxLevel>& schema);
  };

  // Settings in separate assets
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
  Ref<PlayerForceBundle> m_playerForceBundleAsset;
  Ref<ProtoAttributesAsset> m_protoAttributesAsset;
  Ref<StatusEffectSettings> m_StatusEffectSettings;
  Ref<TeamCustomizationSettings> m_TeamCustomizationSettings;
  Ref<TelegraphSettings> m_TelegraphSettings;
  Ref<ContactResolutionSettings> m_ContactResolutionSettings;
  // Accepted in files, but not used:
  Ref<OnlineCustomizationSettings> m_OnlineCustomizationSettings;
  Ref<PawnSettings> m_DefaultPawnSettings;

  // Templates
  Ref<Node> m_ballModelTemplate;
  Ref<Node> m_TrailTemplate;
  Ref<Node> m_dronePlayerTemplate;
  Ref<Node> m_humanPlayerTemplate;  // the body of characters that the server adds during a match
  Ref<PlayerVelocityAndDraftFX> m_VelocityAndDraftFXTemplate;
  // Accepted in files, but not used:
  Ref<Node> m_academyTemplate;
  Ref<Node> m_DebugMenuTemplate;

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
  bool m_UseDefaultAnimationController = true;
  // Accepted in files, but not used:
  float m_GroundNormalAngleLimit = 45;
  Curve m_GroundNormalLerpCurve;
  float m_PlayerForwardSmoothingLimitToUseAngleAxis = 0.2f;
  float m_IdleTimeBelowSpeedToBlockMovement = 1;
  float m_IdleMinSpeedToBlockMovement = 0.7f;
  float m_IdleVelocityDecaySpeed = 4;
  float m_TurnRatioLerpSpeed = 5;

  // Effects
  std::vector<ImpactVfxLevel> m_ImpactVfxLevels;
  bool m_VelocityFxOnlyOnLocalPlayer = false;
  float m_VelocityFxVerticalOffset = 0;
  float m_BaseVelocityFXHorizontalOffset = 0.15f;
  float m_MinSpeedForVelocityAndDraftFX = 10;  // m/s
  float m_AirDraftFXOrientationSmoothing = 0.6f;
  // Accepted in files, but not used:
  float m_AirDraftFXHorizontalOffset = 0.3f;
  bool m_EnableVFX = true;
  bool m_EnableVFXDebug = false;

  // Ball
  float m_BallRadius = 0.2f;
  Vec3 m_BallAttachToHandScale{0.25f, 0.25f, 0.25f};
  float m_BallDetachBlendTime = 0.5f;
  float m_PreventBallPickupAfterPickupDuration = 1;
  // Accepted in files, but not used:
  Vec3 m_BallAttachToHandOffset = {0.1179f, -0.1361f, 0.022f};
  float m_BallDrag = 0.25f;
  float m_BallAdditionalGravity = 10;
  float m_GrabBallDistance = 2;
  float m_PreCatchDistance = 8;
  bool m_EnableInterceptMechanic = false;

  // Replays. Durations are in seconds.
  float m_ReplayRewindDuration = 5;
  float m_ReplayFastForwardDuration = 0.033f;
  // Accepted in files, but not used:
  float m_ReplayBaseDuration = 5;
  float m_ReplayRecordedTime = 60;
  float m_ReplayPauseStep = 0.033f;

  // Contacts between skaters in a game mode with a ball. Accepted in files, but not used.
  float m_ImpactDistance = 2.8f;
  float m_FriendlyFireImpactForceMultiplier = 0;
  float m_ImpactVelocityDifferenceModifier = 1.5f;
  float m_ImpactVectorMaxMagnitude = 4;
  float m_MaxImpactForce = 20;
  float m_ImpactVibrationDuration = 1;
  int32_t m_ImpactPointsOfDamage = 1;
  float m_TumbleTimeToStopMovement = 1.5f;
  float m_TumbleTimeToGetUp = 1;
  float m_TumbleInvincibilityTimePostGetUp = 0.5f;
  float m_StaggerSlowDownPercentage = 0.5f;
  float m_StaggerDuration = 5;
  float m_DownDuration = 2;
  float m_ContactForceMaxDistance = 1.5f;
  float m_ContactForceValue = 50;
  float m_HighSpeedPercentage = 0.5f;
  float m_RelativeSpeedMaximum = 18;
  float m_DotThresholdBackwardPosition = -0.2f;
  Curve m_ContactForceOverDistance;
  Curve m_ContactForceOverSpeed;
  Curve m_ContactForceHighSpeeds;
  Curve m_ContactForceRelativeSpeedPercentage;
  float m_ShakeRatioMultiplier = 0.1f;
  float m_ShakeDurationMultiplier = 0.3f;
  float m_RayIntersectionColliderScalingMultiplier = 1.5f;

  // Actions that are blocked in each state, and actions that end when a skater is hurt. Accepted in files, but not
  // used.
  PlayerActionType m_HurtActionBlocker = PlayerActionType::None;
  PlayerActionType m_GhostActionBlocker = PlayerActionType::None;
  PlayerActionType m_AirStateActionBlocker = PlayerActionType::None;
  PlayerActionType m_ArenaEntranceActionBlocker = PlayerActionType::None;
  PlayerActionType m_FallingActionBlockers = PlayerActionType::None;
  PlayerActionType m_StaggeredActionBlockers = PlayerActionType::None;
  PlayerActionType m_HurtActionStoppers = PlayerActionType::None;

  // Drafting behind another skater, and being pushed forwards by them. Angles are in degrees. Accepted in files, but
  // not used.
  float m_DraftForce = 10;
  float m_DraftMaxCombinedForce = 12;
  float m_DraftMaxDistance = 15;
  float m_DraftMaxConeAngle = 45;
  float m_DraftDrafterMaxSpeed = 15;
  float m_DraftMaxPlayerAngle = 45;
  float m_DraftPlayerToDrafterVectorInfluence = 0;
  Curve m_DraftDistanceMultiplierCurve;
  Curve m_DraftConeAngleMultiplierCurve;
  Curve m_DraftDrafterSpeedMultiplierCurve;
  Curve m_DraftPlayerAngleMultiplierCurve;
  bool m_IsWhipActive = true;
  float m_WhipMaxDistance = 3;
  float m_WhipMaxForwardAngleDifference = 30;
  float m_WhipMaxPlayerToPlayerAngleDifference = 30;

  // Connection. Durations are in seconds. Accepted in files, but not used.
  float m_ConnectionTimeout = 120;
  float m_DroneAdditionalDelay = 0.2f;

  // Input
  bool m_EnableKeyboardControlsOnStart = true;
  bool m_EnableControlWhenNotFocusedOnStart = false;

  static void Describe(Schema<GlobalConfigsAsset>& schema);
};

}  // namespace Zanter
