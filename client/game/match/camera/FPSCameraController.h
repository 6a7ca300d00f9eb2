#pragma once
#include "client/game/match/camera/RegularCameraController.h"
#include "engine/object/Node.h"

#include <optional>

namespace Zanter {

class CameraHandler;

/// Sits in the skater's eyes. Its upper body bends with the view, and the view moves with its head. Abilities may turn
/// it: to a target, to where a hit came from, or to a point ahead; that begins softly and takes hold more and more.
class FPSCameraController final : public RegularCameraController {
public:
  FPSCameraController(CameraSystem& system, const FPSCameraParams& params);

  void Activate(float duration, bool resetRotation) override;

private:
  struct Swing {
    Vec3 m_direction;
    float m_speed;
  };

  void UpdateTargetPosition() override;
  void UpdateTargetRotation(float deltaTime) override;
  void UpdateCameraRotation(float deltaTime) override;
  float GetTargetFov() const override;

  /// None when the player isn't a skater.
  CameraHandler* Handler() const;
  /// None while no ability turns the view.
  std::optional<Swing> FindSwing();
  void MoveWithHead();

  const FPSCameraParams& m_FPSCameraParams;
  Quat m_CamRotationBefore;                  // the view without the head's own motion
  std::optional<Vec3> m_LookAtCameraOffset;  // the point ahead, seen from the skater
  float m_LockTargetRotationSpeedRatio = 0;  // of the swing, from 0 to 1
  Ref<Node> m_target;                        // of the swing
};

}  // namespace Zanter
