#include "client/game/match/camera/CameraParams.h"

#include "engine/type/Schema.h"

namespace Zanter {

template <class T> void BaseCameraParams::DescribeBase(Schema<T>& schema) {
  schema.template Fields<
      &T::m_activationDuration, &T::m_smoothLookAt, &T::m_smoothCamPos, &T::m_camTargetVerticalOffset,
      &T::m_smoothFollowTargetYawRot, &T::m_smoothFollowTargetPitchRot, &T::m_modSmoothFollowTargetYawByDotProduct,
      &T::m_modSmoothFollowTargetYawByPlayerSpeed, &T::m_maxVelocity, &T::m_freeCamMaxTurnSpeed,
      &T::m_freeCamMinMaxPitch, &T::m_modFreeCamInputPos, &T::m_fovRange, &T::m_FovZoomInSpeed, &T::m_FovZoomOutSpeed,
      &T::m_allowSpeedPostProcess, &T::m_CamHorizontalSensitivityCurve, &T::m_CamVerticalSensitivityCurve,
      &T::m_CamHorizontalSensitivityMultiplier, &T::m_CamVerticalSensitivityMultiplier,
      &T::m_CamHorizontalSensitivityIronSightsMultiplier, &T::m_CamVerticalSensitivityIronSightsMultiplier>();
}

template <class T> void RegularCameraParams::DescribeRegular(Schema<T>& schema) {
  DescribeBase(schema);
  schema.template Fields<
      &T::m_followDistanceFromTarget, &T::m_followHeightFromTarget, &T::m_cameraActivationStartingPitch,
      &T::m_minHeightFromTarget, &T::m_maxHeightFromTarget, &T::m_minDistanceFromTarget, &T::m_maxDistanceFromTarget,
      &T::m_offsetRatioFromTargetOnAngleRatio, &T::m_followHipsMovement, &T::m_maxOffsetReplayX, &T::m_maxOffsetReplayY,
      &T::m_changeTargetLocationSpeed, &T::m_enableManualZoom, &T::m_manualZoomSpeed, &T::m_manualZoomFovRange>();
}

void RegularCameraParams::Describe(Schema<RegularCameraParams>& schema) { DescribeRegular(schema); }

void FPSCameraParams::Describe(Schema<FPSCameraParams>& schema) {
  using T = FPSCameraParams;
  DescribeRegular(schema);
  schema.Fields<&T::m_followHeadMovement, &T::m_rotationSnapSpeed, &T::m_rotationToLockTargetSpeed,
                &T::m_lookAtDistance>();
}

void BallCameraParams::Describe(Schema<BallCameraParams>& schema) {
  using T = BallCameraParams;
  DescribeBase(schema);
  schema.Fields<&T::m_playerVerticalOffset, &T::m_minDistanceFromTarget, &T::m_maxPitchInBallCam,
                &T::m_freeCamMaxRelativeYaw, &T::m_freeCamMaxRelativePitch, &T::m_flickMovementSpeed,
                &T::m_elasticSlerpSpeed, &T::m_cameraStickLookModifierCurve, &T::m_enableManualZoom,
                &T::m_manualZoomSpeed, &T::m_droneManualZoomSpeed, &T::m_manualZoomFovRange>();
}

void FreeCameraParams::Describe(Schema<FreeCameraParams>& schema) {
  using T = FreeCameraParams;
  DescribeBase(schema);
  schema.Fields<&T::m_ManualZoomSpeed, &T::m_DefaultFov, &T::m_MoveSpeed, &T::m_TiltAngle>();
}

void FocusCameraParams::Describe(Schema<FocusCameraParams>& schema) {
  using T = FocusCameraParams;
  DescribeBase(schema);
  schema.Fields<&T::m_focusCameraType, &T::m_followDistanceFromTarget, &T::m_followHeightFromTarget,
                &T::m_targetHeightOffset, &T::m_targetLeftOffset, &T::m_aimYawAngleMaxThreshold,
                &T::m_aimYawAngleFollowThreshold, &T::m_aimPitchAngleMaxThreshold, &T::m_aimPitchAngleFollowThreshold,
                &T::m_aimYawAngleFollowThreshold_Flick, &T::m_aimPitchAngleMaxThreshold_Flick,
                &T::m_aimPitchAngleFollowThreshold_Flick, &T::m_cameraTurnSpeedModifier, &T::m_slerpCameraRotateSpeed,
                &T::m_slerpCameraRotateSnapBackSpeed, &T::m_cameraStickLookModifierCurve>();
}

void SplineCameraParams::Describe(Schema<SplineCameraParams>& schema) {
  using T = SplineCameraParams;
  DescribeBase(schema);
  schema.Fields<&T::m_HUDFadeInTime, &T::m_HUDFadeOutTime, &T::m_DefaultFov>();
}

}  // namespace Zanter
