#pragma once
#include "client/game/match/camera/CameraControllerBase.h"
#include "engine/object/Node.h"

namespace Zanter {

/// A freely controlled camera for capturing footage. It has its own controls and hides the skater and the screens.
class FreeCameraController final : public CameraControllerBase {
public:
  FreeCameraController(CameraSystem& system, const FreeCameraParams& params)
      : CameraControllerBase(system, params), m_FreeCameraParams(params) {}

  void Activate(float duration, bool resetRotation) override;
  void Deactivate() override;

  /// Keeps the ball in view. Has no effect in a match without a ball.
  void TargetBall();
  void FreeTarget() { m_TargetObject = nullptr; }
  /// Does nothing, because the ball is the only target.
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
  bool m_PlayerVisualActive = false;  // whether the visual was active before this camera hid it
  float m_CurrentManualFov = 0;
  float m_CurrentMoveSpeedRatio = 0.5f;   // from 0 (slowest) to 1 (fastest)
  float m_CurrentRotationSpeedRatio = 1;  // from 0.1 to 2
};

}  // namespace Zanter
