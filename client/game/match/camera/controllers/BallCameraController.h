#pragma once
#include "client/game/match/camera/CameraControllerBase.h"
#include "engine/object/Node.h"

#include <optional>

namespace Zanter {

/// Keeps the pawn between the camera and a target, usually the ball. The look stick turns the view aside, and releasing
/// it turns the view back. The camera stops while the game is paused.
class BallCameraController final : public CameraControllerBase {
public:
  BallCameraController(CameraSystem& system, const BallCameraParams& params)
      : CameraControllerBase(system, params), m_ballCameraParams(params) {}

  /// If `target` is null, the camera keeps its last target point in view.
  void SetCurTarget(const Ref<Node>& target) { m_curTarget = target; }
  Ref<Node> CurTarget() const { return m_curTarget; }
  void Deactivate() override {
    m_flickProgressionQuaternion = {};
    m_dragStart.reset();
  }

private:
  void UpdateTargetPosition() override;
  void UpdateCameraPosition(float deltaTime) override;
  void UpdateCameraRotation(float deltaTime) override;
  void UpdateCameraFov(float deltaTime) override;
  Vec2 LookStick();

  const BallCameraParams& m_ballCameraParams;
  Ref<Node> m_curTarget;
  Quat m_flickProgressionQuaternion;  // how far the stick has turned the view aside
  std::optional<Vec2> m_dragStart;    // where the finger has touched the screen
};

}  // namespace Zanter
