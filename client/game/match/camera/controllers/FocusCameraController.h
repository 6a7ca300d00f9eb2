#pragma once
#include "client/game/match/camera/CameraControllerBase.h"

namespace Zanter {

/// Looks over the shoulder of who aims a throw. It turns only as far as it must to keep the camera system's aim
/// rotation within a band of yaw and pitch.
class FocusCameraController final : public CameraControllerBase {
public:
  FocusCameraController(CameraSystem& system, const FocusCameraParams& params);

  void Initialize() override;
  /// Whether the aim pushes the view sideways.
  bool GetCameraOnEdgeX() const { return m_cameraOnEdgeX; }
  void SetCameraOnEdgeX(bool isOnEdge) { m_cameraOnEdgeX = isOnEdge; }
  /// Turns the camera's yaw after that of the aim, as the player's aim mode says. Both are Euler angles.
  void UpdateCameraMovementOnAimType(Vec3 aim, Vec3& camera);
  Offset GetCameraOffsetFromPitch() const;

private:
  bool IsFreeCamEnabled() const override { return true; }
  void UpdateTargetPosition() override;
  void UpdateTargetRotationInFreeCam(float deltaTime) override;
  void UpdateCameraPosition(float deltaTime) override;
  float GetDistance() const override;
  bool IsThrowing() const { return m_focusCameraParams.m_focusCameraType == FocusCameraParams::FocusCameraType::Throw; }

  const FocusCameraParams& m_focusCameraParams;
  bool m_cameraOnEdgeX = false;
};

}  // namespace Zanter
