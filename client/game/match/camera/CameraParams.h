#pragma once
#include "engine/math/Curve.h"
#include "engine/math/Vec2.h"

namespace Engine {
template <class T> class Schema;
}

namespace Zanter {
using namespace Engine;

/// How a camera turns, zooms and takes over from another camera. Angles are in degrees, speeds per second.
struct BaseCameraParams {
  float m_activationDuration = 0.75f;                // duration of the transition from the previous camera, in seconds
  float m_smoothLookAt = 50, m_smoothCamPos = 1.5f;  // speed of turning and moving at the end of the transition
  // Height of the point that is looked at, if the player doesn't control it
  float m_camTargetVerticalOffset = 0.7f;

  // For views that turn automatically: the share of the remaining angle that is turned in each frame, and the curves
  // that scale it.
  float m_smoothFollowTargetYawRot = 1.5f, m_smoothFollowTargetPitchRot = 1.5f;
  Curve m_modSmoothFollowTargetYawByDotProduct;   // input: cosine of the remaining angle, from -1 to 1
  Curve m_modSmoothFollowTargetYawByPlayerSpeed;  // input: speed of the pawn, from 0 to 1
  float m_maxVelocity = 30;                       // the speed at which that curve's input is 1

  Vec2 m_freeCamMaxTurnSpeed{100, 100};  // speed with the stick fully deflected; x is horizontal
  Vec2 m_freeCamMinMaxPitch{-10, 80};    // negative angles look up
  Curve m_modFreeCamInputPos;            // scales the turn of a free camera by the stick's deflection
  Vec2 m_fovRange{70, 50};               // x is the default
  float m_FovZoomInSpeed = 25, m_FovZoomOutSpeed = 30;
  bool m_allowSpeedPostProcess = false;  // post-processing effects that depend on speed; there are none yet

  // For touch input: how many degrees a drag across the whole screen turns the view. The input of the curves is the
  // distance dragged since the last change of direction.
  Curve m_CamHorizontalSensitivityCurve, m_CamVerticalSensitivityCurve;
  float m_CamHorizontalSensitivityMultiplier = 1, m_CamVerticalSensitivityMultiplier = 1;
  float m_CamHorizontalSensitivityIronSightsMultiplier = 0.8f, m_CamVerticalSensitivityIronSightsMultiplier = 0.8f;

  template <class T> static void DescribeBase(Schema<T>& schema);
};

/// Parameters of cameras behind a pawn. Looking up moves the camera closer and raises the point that is looked at.
struct RegularCameraParams : BaseCameraParams {
  float m_followDistanceFromTarget = 5, m_followHeightFromTarget = 1.5f;
  float m_cameraActivationStartingPitch = -20;
  float m_minHeightFromTarget = 1.5f, m_maxHeightFromTarget = 3;
  float m_minDistanceFromTarget = 3, m_maxDistanceFromTarget = 5;
  Curve m_offsetRatioFromTargetOnAngleRatio;  // input: pitch, from 0 (level) to 1 (the steepest view upwards)
  bool m_followHipsMovement = false;          // only for a PlayerBHV

  // In a replay, the viewer may shift the target, in metres, and zoom.
  float m_maxOffsetReplayX = 3, m_maxOffsetReplayY = 3, m_changeTargetLocationSpeed = 3;
  bool m_enableManualZoom = true;
  float m_manualZoomSpeed = 10;
  Vec2 m_manualZoomFovRange{20, 80};

  template <class T> static void DescribeRegular(Schema<T>& schema);
  static void Describe(Schema<RegularCameraParams>& schema);
};

/// Parameters of the first-person camera.
struct FPSCameraParams : RegularCameraParams {
  FPSCameraParams() {
    m_maxHeightFromTarget = m_minHeightFromTarget;
    m_minDistanceFromTarget = m_maxDistanceFromTarget = 0;
    m_enableManualZoom = false;
    m_manualZoomFovRange = {20, 70};
  }
  bool m_followHeadMovement = true;
  // The camera turns to a target by a share of the remaining angle in 1/60 s. This is how fast the share grows.
  float m_rotationSnapSpeed = 6, m_rotationToLockTargetSpeed = 0.3f;
  float m_lookAtDistance = 6.5f;

  static void Describe(Schema<FPSCameraParams>& schema);
};

/// Parameters of the camera that keeps the pawn between itself and a target, usually the ball.
struct BallCameraParams : BaseCameraParams {
  float m_playerVerticalOffset = 0.7f;  // height above the pawn's feet of the point that is kept in the middle
  float m_minDistanceFromTarget = 6;
  float m_maxPitchInBallCam = 20;  // limit of the pitch, even if the target is higher
  // The look stick turns the view aside for a moment.
  float m_freeCamMaxRelativeYaw = 90, m_freeCamMaxRelativePitch = 30;
  float m_flickMovementSpeed = 3, m_elasticSlerpSpeed = 10;  // speeds of turning aside and of turning back
  Curve m_cameraStickLookModifierCurve;                      // input: deflection of the stick
  bool m_enableManualZoom = true;
  float m_manualZoomSpeed = 6, m_droneManualZoomSpeed = 35;
  Vec2 m_manualZoomFovRange{20, 80};

  static void Describe(Schema<BallCameraParams>& schema);
};

/// Parameters of the freely controlled camera.
struct FreeCameraParams : BaseCameraParams {
  float m_ManualZoomSpeed = 50, m_DefaultFov = 65;
  Vec2 m_MoveSpeed{5, 15};  // slowest and fastest speed
  float m_TiltAngle = 10;   // angle of each step

  static void Describe(Schema<FreeCameraParams>& schema);
};

/// Parameters of the camera over the shoulder of a player who aims. The camera doesn't turn while the aim is within the
/// follow thresholds.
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

/// Parameters of the camera that travels along a spline.
struct SplineCameraParams : BaseCameraParams {
  float m_HUDFadeInTime = 1, m_HUDFadeOutTime = 0;  // seconds
  float m_DefaultFov = 65;

  static void Describe(Schema<SplineCameraParams>& schema);
};

}  // namespace Zanter
