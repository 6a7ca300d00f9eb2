#include "client/input/CameraParams.h"

#include "engine/type/Schema.h"

namespace Zanter {

template <class T> void BaseCameraParams::DescribeBase(Schema<T>& schema) {
  schema.template Fields<&T::m_activationDuration, &T::m_smoothLookAt, &T::m_smoothCamPos, &T::m_freeCamMaxTurnSpeed,
                         &T::m_freeCamMinMaxPitch, &T::m_fovRange, &T::m_FovZoomInSpeed, &T::m_FovZoomOutSpeed,
                         &T::m_CamHorizontalSensitivityCurve, &T::m_CamVerticalSensitivityCurve,
                         &T::m_CamHorizontalSensitivityMultiplier, &T::m_CamVerticalSensitivityMultiplier,
                         &T::m_CamHorizontalSensitivityIronSightsMultiplier,
                         &T::m_CamVerticalSensitivityIronSightsMultiplier>();
}

template <class T> void RegularCameraParams::DescribeRegular(Schema<T>& schema) {
  DescribeBase(schema);
  schema.template Fields<&T::m_followDistanceFromTarget, &T::m_followHeightFromTarget,
                         &T::m_cameraActivationStartingPitch, &T::m_camTargetVerticalOffset, &T::m_minHeightFromTarget,
                         &T::m_maxHeightFromTarget, &T::m_minDistanceFromTarget, &T::m_maxDistanceFromTarget,
                         &T::m_offsetRatioFromTargetOnAngleRatio>();
}

void RegularCameraParams::Describe(Schema<RegularCameraParams>& schema) { DescribeRegular(schema); }

void FPSCameraParams::Describe(Schema<FPSCameraParams>& schema) {
  using T = FPSCameraParams;
  DescribeRegular(schema);
  schema.Fields<&T::m_followHeadMovement, &T::m_rotationSnapSpeed, &T::m_rotationToLockTargetSpeed,
                &T::m_lookAtDistance>();
}

}  // namespace Zanter
