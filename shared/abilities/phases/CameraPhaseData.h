#pragma once
#include "engine/math/Vec3.h"
#include "shared/abilities/phases/BasePhaseData.h"

#include <cstdint>
#include <string>

namespace Zanter {

/// Controls the camera of the ability's owner during the phase.
struct CameraPhaseData : BasePhaseData {
  enum class CameraModeTypes : int32_t { FirstPerson, ThirdPerson, Spline };
  enum class PovOverride : int32_t { None, ThirdPerson, FirstPerson };
  enum class CameraSplineSource : int32_t { SpawnPoint, Identifier };
  enum class CameraSplineMode : int32_t { PlayerToSpline, FollowSpline, SplineToPlayer };

  CameraModeTypes m_CameraModeType = CameraModeTypes::FirstPerson;
  bool m_IsFollowingTarget = false;
  bool m_IsFollowingHitDirection = false;  // turns towards the direction that the hit came from
  float m_FollowingHitDirectionSpeed = 1;
  bool m_AllowFriendlyTargeting = false;
  bool m_DisableCameraControl = false;
  bool m_OverrideFov = false;
  int32_t m_FovOverride = 0;  // degrees
  bool m_DisableTargetLock = false;
  bool m_DisableAdhesion = false;  // turns off aim assist
  bool m_DoLookAt = false;         // looks at a point ahead of the pawn
  PovOverride m_DesiredPovOverride = PovOverride::None;

  CameraSplineSource m_SelectedCameraSplineSource = CameraSplineSource::SpawnPoint;
  std::string m_SplineCameraIdentifier = "SplineIdentifier";
  float m_SplineTravelSpeed = 0.1f;  // part of the spline travelled per second, from 0 to 1
  bool m_HideHudOnSpline = true;
  CameraSplineMode m_SplineMode = CameraSplineMode::FollowSpline;
  Vec3 m_SplinePlayerLocalOffset;

  static void Describe(Schema<CameraPhaseData>& schema);
};

}  // namespace Zanter
