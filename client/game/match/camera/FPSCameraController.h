#pragma once
#include "client/game/match/camera/RegularCameraController.h"
#include "engine/object/Node.h"

#include <optional>

namespace Zanter {

class CameraHandler;

/// The first-person camera of a skater. The skater's upper body bends with the view, and the view moves with the head.
/// Abilities can turn the view to a target, towards the origin of a hit, or to a point ahead. This turn starts slowly
/// and becomes faster.
class FPSCameraController final : public RegularCameraController {
public:
  FPSCameraController(CameraSystem& system, const FPSCameraParams& params);

  void Activate(float duration, bool resetRotation) override;

private:
  /// A turn of the view that an ability requests.
  struct Swing {
    Vec3 m_direction;
    float m_speed;  // growth of m_LockTargetRotationSpeedRatio per second
  };

  void UpdateTargetPosition() override;
  void UpdateTargetRotation(float deltaTime) override;
  void UpdateCameraRotation(float deltaTime) override;
  float GetTargetFov() const override;

  /// Null if the player isn't a skater.
  CameraHandler* Handler() const;
  /// Returns nullopt while no ability turns the view.
  std::optional<Swing> FindSwing();
  void MoveWithHead();

  const FPSCameraParams& m_FPSCameraParams;
  Quat m_CamRotationBefore;                  // the view without the movement of the head
  std::optional<Vec3> m_LookAtCameraOffset;  // the point ahead, relative to the skater
  float m_LockTargetRotationSpeedRatio = 0;  // share of the remaining angle that is turned in 1/60 s
  Ref<Node> m_target;                        // target of that turn
};

}  // namespace Zanter
