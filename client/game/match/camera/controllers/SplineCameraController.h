#pragma once
#include "client/game/match/camera/CameraControllerBase.h"
#include "engine/object/Object.h"
#include "shared/abilities/phases/CameraPhaseData.h"

namespace Engine {
class Spline;
}

namespace Zanter {

class CameraHandler;

/// Flies along a spline of the arena while an ability's camera phase asks for it. The phase tells whether it leaves the
/// skater's eyes for the spline, travels along it, or returns to the eyes.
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
  /// None when no ability steers the camera.
  const CameraPhaseData* Phase() const;
  void Advance(const CameraPhaseData& phase, float deltaTime);
  /// 0 on the spline, 1 in the skater's eyes.
  float NearnessToPlayer() const;

  const SplineCameraParams& m_CameraParams;
  Ref<Spline> m_BezierSpline;
  float m_SplineTravelRatio = 0;      // may pass 1: the spline stops or loops
  float m_PlayerTransitionRatio = 0;  // of a blend, from 0 to 1
  bool m_HideHud = false;
  Mode m_CurrentSplineMode = Mode::FollowSpline;
};

}  // namespace Zanter
