#pragma once
#include "engine/math/Curve.h"
#include "engine/math/Vec2.h"

namespace Engine {
template <class T> class Schema;
}

namespace Zanter {
using namespace Engine;

/// How a camera turns, zooms and takes over. Angles are in degrees, speeds count by the second.
struct BaseCameraParams {
  float m_activationDuration = 0.75f;                // of the way from the last camera to this one, in seconds
  float m_smoothLookAt = 50, m_smoothCamPos = 1.5f;  // how fast it looks and moves there at the end of that
  float m_camTargetVerticalOffset = 0.7f;            // of what it looks at, where the player has no hand in it

  // For a view that turns by itself: which part of the way it goes in each frame, and what changes that.
  float m_smoothFollowTargetYawRot = 1.5f, m_smoothFollowTargetPitchRot = 1.5f;
  Curve m_modSmoothFollowTargetYawByDotProduct;   // by how much it looks there already, from -1 to 1
  Curve m_modSmoothFollowTargetYawByPlayerSpeed;  // from 0, standing, to 1
  float m_maxVelocity = 30;                       // where that is 1

  Vec2 m_freeCamMaxTurnSpeed{100, 100};  // with the stick pushed all the way; x: sideways
  Vec2 m_freeCamMinMaxPitch{-10, 80};    // negative: looks up
  Curve m_modFreeCamInputPos;            // of a flying camera's turn, by how far the stick is pushed
  Vec2 m_fovRange{70, 50};               // x: the usual one
  float m_FovZoomInSpeed = 25, m_FovZoomOutSpeed = 30;
  bool m_allowSpeedPostProcess = false;  // the effects that the picture gets with speed

  // For a finger: the turn for a way across the whole screen, by how far it has come since it last turned round.
  Curve m_CamHorizontalSensitivityCurve, m_CamVerticalSensitivityCurve;
  float m_CamHorizontalSensitivityMultiplier = 1, m_CamVerticalSensitivityMultiplier = 1;
  float m_CamHorizontalSensitivityIronSightsMultiplier = 0.8f, m_CamVerticalSensitivityIronSightsMultiplier = 0.8f;

  template <class T> static void DescribeBase(Schema<T>& schema);
};

/// For cameras behind a pawn. Looking up brings them closer and lifts what they look at.
struct RegularCameraParams : BaseCameraParams {
  float m_followDistanceFromTarget = 5, m_followHeightFromTarget = 1.5f;
  float m_cameraActivationStartingPitch = -20;
  float m_minHeightFromTarget = 1.5f, m_maxHeightFromTarget = 3;
  float m_minDistanceFromTarget = 3, m_maxDistanceFromTarget = 5;
  Curve m_offsetRatioFromTargetOnAngleRatio;  // from 0, level, to 1, as far up as it goes
  bool m_followHipsMovement = false;          // of a legacy player

  // Who watches a replay may move the target aside, in metres, and zoom.
  float m_maxOffsetReplayX = 3, m_maxOffsetReplayY = 3, m_changeTargetLocationSpeed = 3;
  bool m_enableManualZoom = true;
  float m_manualZoomSpeed = 10;
  Vec2 m_manualZoomFovRange{20, 80};

  template <class T> static void DescribeRegular(Schema<T>& schema);
  static void Describe(Schema<RegularCameraParams>& schema);
};

/// For the camera in a pawn's eyes.
struct FPSCameraParams : RegularCameraParams {
  FPSCameraParams() {
    m_maxHeightFromTarget = m_minHeightFromTarget;
    m_minDistanceFromTarget = m_maxDistanceFromTarget = 0;
    m_enableManualZoom = false;
    m_manualZoomFovRange = {20, 70};
  }
  bool m_followHeadMovement = true;
  float m_rotationSnapSpeed = 6, m_rotationToLockTargetSpeed = 0.3f;  // how soon it turns to a target at full speed
  float m_lookAtDistance = 6.5f;

  static void Describe(Schema<FPSCameraParams>& schema);
};

/// For the camera that keeps a pawn between itself and a target, as a rule the ball.
struct BallCameraParams : BaseCameraParams {
  float m_playerVerticalOffset = 0.7f;  // of the point above the pawn's feet that stays in the middle
  float m_minDistanceFromTarget = 6;
  float m_maxPitchInBallCam = 20;  // however high the target is
  // The stick looks aside for a moment.
  float m_freeCamMaxRelativeYaw = 90, m_freeCamMaxRelativePitch = 30;
  float m_flickMovementSpeed = 3, m_elasticSlerpSpeed = 10;  // there, and back again
  Curve m_cameraStickLookModifierCurve;                      // by how far it is pushed
  bool m_enableManualZoom = true;
  float m_manualZoomSpeed = 6, m_droneManualZoomSpeed = 35;
  Vec2 m_manualZoomFovRange{20, 80};

  static void Describe(Schema<BallCameraParams>& schema);
};

/// For the camera that flies where it is steered.
struct FreeCameraParams : BaseCameraParams {
  float m_ManualZoomSpeed = 50, m_DefaultFov = 65;
  Vec2 m_MoveSpeed{5, 15};  // the slowest and the fastest
  float m_TiltAngle = 10;   // with each step

  static void Describe(Schema<FreeCameraParams>& schema);
};

/// For the camera over the shoulder of who aims. It stands still while he aims within the follow thresholds.
struct FocusCameraParams : BaseCameraParams {
  enum class FocusCameraType : int32_t { None, Throw };

  FocusCameraType m_focusCameraType = FocusCameraType::None;
  float m_followDistanceFromTarget = 1, m_followHeightFromTarget = 0.5f;
  float m_targetHeightOffset = 0.5f, m_targetLeftOffset = 0.3f;
  float m_aimYawAngleMaxThreshold = 55, m_aimYawAngleFollowThreshold = 45;
  float m_aimPitchAngleMaxThreshold = 40, m_aimPitchAngleFollowThreshold = 15;
  float m_aimYawAngleFollowThreshold_Flick = 45;
  float m_aimPitchAngleMaxThreshold_Flick = 20, m_aimPitchAngleFollowThreshold_Flick = 0;
  float m_cameraTurnSpeedModifier = 0.55f;
  float m_slerpCameraRotateSpeed = 3, m_slerpCameraRotateSnapBackSpeed = 1;
  Curve m_cameraStickLookModifierCurve;

  static void Describe(Schema<FocusCameraParams>& schema);
};

/// For the camera that travels along a spline.
struct SplineCameraParams : BaseCameraParams {
  float m_HUDFadeInTime = 1, m_HUDFadeOutTime = 0;  // seconds
  float m_DefaultFov = 65;

  static void Describe(Schema<SplineCameraParams>& schema);
};

}  // namespace Zanter
