#pragma once
#include "client/game/match/camera/CameraControllerBase.h"
#include "engine/object/Node.h"

namespace Zanter {

/// Keeps the pawn between itself and a target, as a rule the ball. The stick looks aside, and the view springs back.
/// It stands still with the game.
class BallCameraController final : public CameraControllerBase {
public:
  BallCameraController(CameraSystem& system, const BallCameraParams& params)
      : CameraControllerBase(system, params), m_ballCameraParams(params) {}

  /// None: it keeps framing the last point.
  void SetCurTarget(const Ref<Node>& target) { m_curTarget = target; }
  Ref<Node> CurTarget() const { return m_curTarget; }

private:
  void UpdateTargetPosition() override;
  void UpdateCameraPosition(float deltaTime) override;
  void UpdateCameraRotation(float deltaTime) override;
  void UpdateCameraFov(float deltaTime) override;

  const BallCameraParams& m_ballCameraParams;
  Ref<Node> m_curTarget;
  Quat m_flickProgressionQuaternion;  // how far it looks aside
};

}  // namespace Zanter
