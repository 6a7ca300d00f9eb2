#pragma once
#include "client/game/match/camera/CameraControllerBase.h"
#include "engine/object/Object.h"
#include "shared/abilities/phases/CameraPhaseData.h"

namespace Engine {
class Spline;
}

namespace Zanter {

class CameraHandler;

/// Moves the camera along a spline of the arena while an ability requests it. The ability's camera phase defines
/// whether the camera moves from the skater's eyes to the spline, along the spline, or back to the eyes.
class SplineCameraController final : public CameraControllerBase {
public:
  SplineCameraController(CameraSystem& system, const SplineCameraParams& params)
      : CameraControllerBase(system, params), m_CameraParams(params) {}

  void Activate(float duration, bool resetRotation) override;
  void Deactivate() override;

private:
  using Mode = CameraPhaseData::CameraSplineMode;

  void UpdateTargetPosition() override {}
  void UpdateCameraPosition(float deltaTime) override;
  void UpdateCameraRotation(float deltaTime) override;

  const CameraHandler* Handler() const;
  /// Null if no ability controls the camera.
  const CameraPhaseData* Phase() const;
  void Advance(const CameraPhaseData& phase, float deltaTime);
  /// 0 on the spline, 1 at the skater's eyes.
  float BlendToPlayer() const;

  const SplineCameraParams& m_CameraParams;
  Ref<Spline> m_BezierSpline;
  float m_SplineTravelRatio = 0;      // may exceed 1: the spline then stops or loops
  float m_PlayerTransitionRatio = 0;  // progress of the transition, from 0 to 1
  bool m_HideHud = false;
  Mode m_CurrentSplineMode = Mode::FollowSpline;
};

}  // namespace Zanter
