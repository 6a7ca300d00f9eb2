#pragma once
#include "client/input/camera/CameraControllerBase.h"

namespace Zanter {

/// Follows the pawn from behind, turned by the player.
class RegularCameraController : public CameraControllerBase {
public:
  RegularCameraController(CameraSystem& system, const RegularCameraParams& params);

  /// They count from the next activation on.
  void SetParams(const RegularCameraParams& params);
  void Initialize() override;
  void Activate(float duration, bool resetRotation) override;

protected:
  void UpdateTargetPosition() override;
  bool IsFreeCamEnabled() const override { return true; }
  void UpdateCameraPosition(float deltaTime) override;
  void UpdateCameraFov(float deltaTime) override;
  float GetDistance() const override { return GetCameraOffsetFromPitch().m_horizontal; }

  struct Offset {
    float m_vertical, m_horizontal;
  };
  Offset GetCameraOffsetFromPitch() const;
  /// A view in that direction on the ground, tilted as far as the parameters say.
  Quat StartingView(Vec3 forward) const;
  /// Behind the target, as far as walls allow.
  Vec3 FindPlace(float deltaTime);
  /// Goes along with the pawn, and on the way catches up with where the camera belongs.
  Vec3 Glide(Vec3 to, float deltaTime);

  const RegularCameraParams* m_regularCameraParams;

private:
  Vec3 m_localPlayerPositionLastFrame;
  float m_takenByWalls = 0;  // of the distance from the target, in metres
};

/// Follows the pawn by itself: it always looks where the pawn looks.
class AutoCameraController final : public RegularCameraController {
public:
  using RegularCameraController::RegularCameraController;

private:
  void UpdateTargetPosition() override;
  void UpdateTargetRotation(float deltaTime) override;
  void UpdateCameraPosition(float deltaTime) override;
  void UpdateCameraFov(float deltaTime) override { CameraControllerBase::UpdateCameraFov(deltaTime); }
  float GetDistance() const override;
};

}  // namespace Zanter
