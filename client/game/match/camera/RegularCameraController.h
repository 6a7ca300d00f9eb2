#pragma once
#include "client/game/match/camera/CameraControllerBase.h"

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

  Offset GetCameraOffsetFromPitch() const;
  /// A view in that direction on the ground, tilted as far as the parameters say.
  Quat StartingView(Vec3 forward) const;
  /// Behind the target, as far as walls allow.
  Vec3 FindPlace(float deltaTime);

  const RegularCameraParams* m_regularCameraParams;

private:
  /// The pawn's feet, or the hips of a legacy player.
  Vec3 FollowedPoint() const;
  /// Who watches a replay may move the target aside. Only the view of a legacy player follows that.
  void UpdateTargetPositionOffset(Vec3& target);

  float m_xOffset = 0, m_yOffset = 0;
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
