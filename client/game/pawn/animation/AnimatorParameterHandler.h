#pragma once
#include "engine/data/NameId.h"

namespace Zanter {

/// The animator parameters of the ball game and its replays. The parameters of fighting skaters are named in ability
/// data.
struct AnimatorParameterHandler {
  using NameId = Engine::NameId;

  static constexpr NameId m_aimBallHeightRTCPID = "AimBallHeight";
  static constexpr NameId m_aimHorizontalAngleRTCPID = "AimHorizontalAngle";
  static constexpr NameId m_arenaEntryRTCPID = "ArenaEntry";
  static constexpr NameId m_backFacingRTCPID = "BackFacing";
  static constexpr NameId m_boostRTCPID = "Boost";
  static constexpr NameId m_braceWarmupRTCPID = "BraceWarmup";
  static constexpr NameId m_dashWarmupRTCPID = "DashWarmup";
  static constexpr NameId m_brakeWarmupRTCPID = "BrakeWarmup";
  static constexpr NameId m_callForPassWarmupRTCPID = "CallForPassWarmup";
  static constexpr NameId m_depumpWarmupRTCPID = "DepumpWarmup";
  static constexpr NameId m_dodgeSideRTCPID = "DodgeSide";
  static constexpr NameId m_dodgeStateRTCPID = "DodgeState";
  static constexpr NameId m_dodgeWarmupRTCPID = "DodgeWarmup";
  static constexpr NameId m_driftRTCPID = "Drift";
  static constexpr NameId m_driftWarmupRTCPID = "DriftWarmup";
  static constexpr NameId m_emoteIndexRTCPID = "EmoteIndex";
  static constexpr NameId m_focusOnBallRTCPID = "FocusOnBall";
  static constexpr NameId m_forwardMovementRTCPID = "ForwardMovement";
  static constexpr NameId m_forwardToMovementAngleRTCPID = "ForwardToMovementAngle";
  static constexpr NameId m_forwardToMovementAngle2DRTCPID = "ForwardToMovementAngle2D";
  static constexpr NameId m_ghostRTCPID = "Ghost";
  static constexpr NameId m_healthStateRTCPID = "HealthState";
  static constexpr NameId m_hurtGetUpRTCPID = "HurtGetUp";
  static constexpr NameId m_idleWarmupRTCPID = "IdleWarmup";
  static constexpr NameId m_impactAngleRTCPID = "ImpactAngle";
  static constexpr NameId m_interceptRTCPID = "Intercept";
  static constexpr NameId m_isBallOwnerRTCPID = "isBallOwner";
  static constexpr NameId m_isGroundedRTCPID = "isGrounded";
  static constexpr NameId m_jumpWarmupRTCPID = "JumpWarmup";
  static constexpr NameId m_landingVariationRTCPID = "LandingVariation";
  static constexpr NameId m_landTypeRTCIP = "LandType";
  static constexpr NameId m_accelerateWarmupRTCPID = "AccelerateWarmup";
  static constexpr NameId m_navStateRTCPID = "NavigationState";
  static constexpr NameId m_navigationRTCPID = "NavigationStateMachine";
  static constexpr NameId m_pumpRatioRTCPID = "PumpRatio";
  static constexpr NameId m_pumpWarmupRTCPID = "PumpWarmup";
  static constexpr NameId m_quickPassRTCPID = "QuickPass";
  static constexpr NameId m_quickPassAngleRTCPID = "QuickPassAngle";
  static constexpr NameId m_quickPassWarmupRTCPID = "QuickPassWarmup";
  static constexpr NameId m_resetRTCPID = "Reset";
  static constexpr NameId m_sideMovementRTCPID = "SideMovement";
  static constexpr NameId m_playerPitchRTCPID = "PlayerPitch";
  static constexpr NameId m_playerRollRTCPID = "PlayerRoll";
  static constexpr NameId m_speedRTCPID = "Speed";
  static constexpr NameId m_speedAccelerationRTCPID = "SpeedAcceleration";
  static constexpr NameId m_startingPositionRTCPID = "StartingPosition";
  static constexpr NameId m_stickAccelerationRTCPID = "StickAcceleration";
  static constexpr NameId m_throwWarmupRTCPID = "ThrowWarmup";
  static constexpr NameId m_turnRatioRTCPID = "TurnRatio";
  static constexpr NameId m_stickTurnRatioRTCPID = "StickTurnRatio";
  static constexpr NameId m_verticalVelocityRTCPID = "VerticalVelocity";
  static constexpr NameId m_whipWarmupRTCPID = "WhipWarmup";
  static constexpr NameId m_whipLateralPositionRTCPID = "WhipLateralPosition";
  static constexpr NameId m_whipJumpWarmupRTCPID = "WhipJumpWarmup";
  static constexpr NameId m_whipImpulseWarmupRTCPID = "WhipImpulseWarmup";
  static constexpr NameId m_whipPartnerStateRTCPID = "WhipPartnerState";
  static constexpr NameId m_whipPumpWarmupRTCPID = "WhipPumpWarmup";
  static constexpr NameId m_footDetailsRTCPID = "FootDetails";
  static constexpr NameId m_isInBackSkateRTCPID = "BackSkate";
  static constexpr NameId m_ballDistanceRTCPID = "BallDistance";
  static constexpr NameId m_ballHeightRTCPID = "BallHeight";
  static constexpr NameId m_ballAngleRTCPID = "BallAngle";
  static constexpr NameId m_ballVelocityTowardPlayerRTCPID = "BallVelocityTowardPlayer";
  static constexpr NameId m_isAimingRTCPID = "isAiming";
  static constexpr NameId m_isBrakingRTCPID = "isBraking";
  static constexpr NameId m_isDashingRTCPID = "isDashing";
  static constexpr NameId m_dashStateRTCPID = "DashState";
  static constexpr NameId m_isHurtRTCPID = "isHurt";
  static constexpr NameId m_jumpTypeRTCPID = "JumpType";
  static constexpr NameId m_isPumpingRTCPID = "isPumping";
  static constexpr NameId m_isPreCatchingRTCPID = "isPreCatching";
  static constexpr NameId m_whipStateRTCPID = "WhipState";
  static constexpr NameId m_isPreAttachingRTCPID = "isPreAttaching";
  static constexpr NameId m_contactAngleRTCPID = "ContactAngle";
  static constexpr NameId m_contactForceRTCPID = "ContactForce";
  static constexpr NameId m_triggerAccelerateWarmupRTCPID = "TriggerAccelerateWarmup";
  static constexpr NameId m_triggerBrakeRTCPID = "TriggerBrake";
  static constexpr NameId m_triggerCallForPassRTCPID = "TriggerCallForPass";
  static constexpr NameId m_triggerCatchRTCPID = "TriggerCatch";
  static constexpr NameId m_triggerDashRTCPID = "TriggerDash";
  static constexpr NameId m_triggerDodgeRTCPID = "TriggerDodge";
  static constexpr NameId m_triggerEmoteRTCPID = "TriggerEmote";
  static constexpr NameId m_triggerHurtRTCPID = "TriggerHurt";
  static constexpr NameId m_triggerJumpRTCPID = "TriggerJump";
  static constexpr NameId m_triggerPumpRTCPID = "TriggerPump";
  static constexpr NameId m_triggerPreCatchRTCPID = "TriggerPreCatch";
  static constexpr NameId m_triggerThrowBallRTCPID = "TriggerThrowBall";
  static constexpr NameId m_triggerLandingRTCPID = "TriggerLanding";
  static constexpr NameId m_triggerWhipRTCPID = "TriggerWhip";
  static constexpr NameId m_triggerWhipPartnerJumpRTCPID = "TriggerWhipPartnerJump";
  static constexpr NameId m_triggerPreAttachRTCPID = "TriggerPreAttach";
};

}  // namespace Zanter
