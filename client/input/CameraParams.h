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

  Vec2 m_freeCamMaxTurnSpeed{100, 100};  // with the stick pushed all the way; x: sideways
  Vec2 m_freeCamMinMaxPitch{-10, 80};    // negative: looks up
  Vec2 m_fovRange{70, 50};               // x: the usual one
  float m_FovZoomInSpeed = 25, m_FovZoomOutSpeed = 30;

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
  float m_camTargetVerticalOffset = 0.7f;  // without the player's hand
  float m_minHeightFromTarget = 1.5f, m_maxHeightFromTarget = 3;
  float m_minDistanceFromTarget = 3, m_maxDistanceFromTarget = 5;
  Curve m_offsetRatioFromTargetOnAngleRatio;  // from 0, level, to 1, as far up as it goes

  template <class T> static void DescribeRegular(Schema<T>& schema);
  static void Describe(Schema<RegularCameraParams>& schema);
};

/// For the camera in a pawn's eyes.
struct FPSCameraParams : RegularCameraParams {
  FPSCameraParams() {
    m_maxHeightFromTarget = m_minHeightFromTarget;
    m_minDistanceFromTarget = m_maxDistanceFromTarget = 0;
  }
  bool m_followHeadMovement = true;
  float m_rotationSnapSpeed = 6, m_rotationToLockTargetSpeed = 0.3f;  // how soon it turns to a target at full speed
  float m_lookAtDistance = 6.5f;

  static void Describe(Schema<FPSCameraParams>& schema);
};

}  // namespace Zanter
