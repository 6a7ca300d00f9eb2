#include "client/game/match/camera/controllers/FreeCameraController.h"

#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/props/BallBHV.h"
#include "client/game/startup/boot/Main.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "shared/input/InputActionIds.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void FreeCameraController::Activate(float duration, bool resetRotation) {
  CameraControllerBase::Activate(duration, resetRotation);
  FreeTarget();
  CameraObject().m_fieldOfView = m_CurrentManualFov = m_FreeCameraParams.m_DefaultFov;
  SetFreeCamRuleSetActive(true);
  m_CurrentMoveSpeedRatio = 0.5f;
  m_CurrentRotationSpeedRatio = 1;
  if (const Ref<Node> visual = Skater() ? Skater()->ProtoBB().CurrentProtoVisual() : nullptr) {
    m_PlayerVisualActive = visual->IsSwitchedOn();
    m_hiddenVisual = visual;
    visual->SetActive(false);
  }
  if (Main::Instance) Main::Instance->ShowScreens(false);
}

void FreeCameraController::Deactivate() {
  if (const Ref<Node> visual = std::exchange(m_hiddenVisual, {})) visual->SetActive(m_PlayerVisualActive);
  SetFreeCamRuleSetActive(false);
  if (Main::Instance) Main::Instance->ShowScreens(true);
}

void FreeCameraController::SetFreeCamRuleSetActive(bool active) const {
  Devices().UseRuleSet(active ? InputActionIds::FreeCamRuleSet : InputActionIds::DefaultRuleSet);
}

void FreeCameraController::TargetBall() { m_TargetObject = BallBHV::ModelOfMatch(m_cameraSystem.GetWorld()); }

// Movement

void FreeCameraController::UpdateMoveSpeed() {
  const float step = Direction(ClientButtonType::FreeCamMoveSpeedUp, ClientButtonType::FreeCamMoveSpeedDown);
  m_CurrentMoveSpeedRatio = Clamp01(m_CurrentMoveSpeedRatio + step * SpeedIncrement);
}

void FreeCameraController::UpdateCameraPosition(float deltaTime) {
  constexpr float MinTargetDistance = 2;
  UpdateMoveSpeed();
  const Vec2 speeds = m_FreeCameraParams.m_MoveSpeed, stick = Input().m_FreeCamMoveInput;
  const float step = Lerp(speeds.x, speeds.y, m_CurrentMoveSpeedRatio) * deltaTime;
  Node& camera = m_cameraSystem.GetNode();
  float forward = stick.y * step;
  if (m_TargetObject && stick.y > 0) {
    forward = Min(forward, Distance(camera.Position(), m_TargetObject->Position()) - MinTargetDistance);
  }
  const float climb =
      Max(0, Devices().Axis(InputActionIds::SpectateMoveUp)) - Max(0, Devices().Axis(InputActionIds::SpectateMoveDown));
  const Vec3 sideways = ProjectOnPlane(camera.Right(), Vec3::Up).Normalized();
  camera.SetPosition(camera.Position() + camera.Forward() * forward + (sideways * stick.x + Vec3::Up * climb) * step);
}

// Rotation and zoom

void FreeCameraController::UpdateTargetPosition() {
  if (m_TargetObject) m_cameraSystem.m_CamTarget.m_position = m_TargetObject->Position();
}

void FreeCameraController::UpdateTargetRotationInFreeCam(float deltaTime) {
  if (IsZooming()) return;
  const FreeCameraParams& params = m_FreeCameraParams;
  Vec2 turn = ComputeNewCamSpeed(deltaTime) * m_CurrentRotationSpeedRatio * deltaTime;
  if (params.m_modFreeCamInputPos.Keys().size() >= 2) {
    turn.x *= params.m_modFreeCamInputPos.At(Abs(Input().m_CamInput.x));
    turn.y *= params.m_modFreeCamInputPos.At(Abs(Input().m_CamInput.y));
  }
  const float tilt =
      -params.m_TiltAngle * Direction(ClientButtonType::FreeCamTiltRight, ClientButtonType::FreeCamTiltLeft);
  Quat& view = m_cameraSystem.m_CamTarget.m_rotation;
  const Vec3 angles = view.ToEuler();
  const float pitch =
      Clamp(ComputeCorrectedAngle(angles.x) + turn.y, params.m_freeCamMinMaxPitch.x, params.m_freeCamMinMaxPitch.y);
  view = Quat::FromEuler(pitch, angles.y + turn.x, angles.z + tilt);
}

void FreeCameraController::UpdateRotationSpeed() {
  const float step = Direction(ClientButtonType::FreeCamRotationSpeedUp, ClientButtonType::FreeCamRotationSpeedDown);
  m_CurrentRotationSpeedRatio = Clamp(m_CurrentRotationSpeedRatio + step * 0.2f, 0.1f, 2);
}

void FreeCameraController::UpdateCameraRotation(float) {
  UpdateRotationSpeed();
  Quat& view = m_cameraSystem.m_CamTarget.m_rotation;
  if (!m_TargetObject) return m_cameraSystem.GetNode().SetRotation(view);
  HardLookAt();
  view = m_cameraSystem.GetNode().Rotation();
}

void FreeCameraController::UpdateCameraFov(float deltaTime) {
  if (!IsZooming()) return;
  const float wanted = m_CurrentManualFov + Input().m_FreeCamFov * m_FreeCameraParams.m_ManualZoomSpeed * deltaTime;
  m_CurrentManualFov = Clamp(wanted, m_FreeCameraParams.m_fovRange.x, m_FreeCameraParams.m_fovRange.y);
  CameraObject().m_fieldOfView = m_CurrentManualFov;
}

}  // namespace Zanter
