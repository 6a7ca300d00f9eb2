#pragma once
#include "client/game/match/camera/CameraControllerBase.h"
#include "engine/object/Node.h"

namespace Zanter {

/// Flies where it is steered, for capturing footage: with controls of its own, and without the skater and the screens.
class FreeCameraController final : public CameraControllerBase {
public:
  FreeCameraController(CameraSystem& system, const FreeCameraParams& params)
      : CameraControllerBase(system, params), m_FreeCameraParams(params) {}

  void Activate(float duration, bool resetRotation) override;
  void Deactivate() override;

  /// Locks the view on the ball; in a match without one it is free.
  void TargetBall();
  void FreeTarget() { m_TargetObject = nullptr; }
  /// There is no other target than the ball.
  void CycleTarget() {}

private:
  static constexpr float SpeedIncrement = 0.1f;

  bool IsFreeCamEnabled() const override { return true; }
  void UpdateTargetPosition() override;
  void UpdateTargetRotationInFreeCam(float deltaTime) override;
  void UpdateCameraPosition(float deltaTime) override;
  void UpdateCameraRotation(float deltaTime) override;
  void UpdateCameraFov(float deltaTime) override;

  void SetFreeCamRuleSetActive(bool active) const;
  void UpdateMoveSpeed();
  void UpdateRotationSpeed();
  bool IsZooming() const { return Input().IsButtonPressed(ClientButtonType::FreeCamFovUpdateMode); }

  const FreeCameraParams& m_FreeCameraParams;
  Ref<Node> m_TargetObject;
  Ref<Node> m_hiddenVisual;
  bool m_PlayerVisualActive = false;  // before this camera hid it
  float m_CurrentManualFov = 0;
  float m_CurrentMoveSpeedRatio = 0.5f;   // from the slowest, 0, to the fastest, 1
  float m_CurrentRotationSpeedRatio = 1;  // from 0.1 to 2
};

}  // namespace Zanter
