#pragma once
#include "client/game/match/camera/CameraControllerBase.h"

namespace Zanter {

/// Looks over the shoulder of a player who aims a throw. It only turns as far as needed to keep the aim direction
/// within a range of yaw and pitch.
class FocusCameraController final : public CameraControllerBase {
public:
  FocusCameraController(CameraSystem& system, const FocusCameraParams& params);

  void Initialize() override;
  /// Whether the aim is at the edge of that range, so that it turns the camera sideways.
  bool GetCameraOnEdgeX() const { return m_cameraOnEdgeX; }
  void SetCameraOnEdgeX(bool isOnEdge) { m_cameraOnEdgeX = isOnEdge; }
  /// Turns the camera's yaw towards that of the aim, depending on the player's aim mode. Both are Euler angles in
  /// degrees.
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
