#pragma once
#include "client/game/match/camera/CameraControllerBase.h"

namespace Zanter {

/// Follows the pawn from behind; the player turns it.
class RegularCameraController : public CameraControllerBase {
public:
  RegularCameraController(CameraSystem& system, const RegularCameraParams& params);

  /// Takes effect with the next activation. `params` must outlive the camera.
  void SetParams(const RegularCameraParams& params);
  void Initialize() override;
  void Activate(float duration, bool resetRotation) override;

protected:
  void UpdateTargetPosition() override;
  bool IsFreeCamEnabled() const override { return true; }
  void UpdateCameraPosition(float deltaTime) override;
  void UpdateCameraFov(float deltaTime) override;
  float GetDistance() const override { return GetCameraOffsetFromPitch().m_horizontal; }

  Offset GetCameraOffsetFromPitch() const;
  /// Returns a view in the horizontal direction `forward`, tilted by the starting pitch of the parameters.
  Quat StartingView(Vec3 forward) const;
  /// Returns the camera's position behind the target, closer if there is a wall.
  Vec3 FindPosition(float deltaTime);

  const RegularCameraParams* m_regularCameraParams;

private:
  /// Position of the pawn's feet, or of the hips of a PlayerBHV (a player of the ball mode).
  Vec3 FollowedPoint() const;
  /// In a replay, the viewer may shift the target. This only works for a PlayerBHV.
  void UpdateTargetPositionOffset(Vec3& target);

  float m_xOffset = 0, m_yOffset = 0;
  float m_collisionDistance = 0;  // distance by which walls push the camera towards the target, in metres
};

/// Follows the pawn automatically and always looks in the pawn's direction.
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
