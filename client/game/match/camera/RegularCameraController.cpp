#include "client/game/match/camera/RegularCameraController.h"

#include "base/utils/Utils.h"
#include "client/game/audio/core/SoundController.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/legacy/PlayerBHV.h"
#include "client/game/match/legacy/PlayerInfo.h"
#include "client/game/match/root/GameManager.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/world/World.h"
#include "shared/input/InputActionIds.h"

namespace Zanter {

RegularCameraController::RegularCameraController(CameraSystem& system, const RegularCameraParams& params)
    : CameraControllerBase(system, params), m_regularCameraParams(&params) {
  system.CameraObject().m_fieldOfView = params.m_fovRange.x;
}

void RegularCameraController::SetParams(const RegularCameraParams& params) {
  SetBaseParams(params);
  m_regularCameraParams = &params;
}

void RegularCameraController::Initialize() { SoundController::SetListenerFollower(&m_cameraSystem.CameraObject()); }

void RegularCameraController::Activate(float duration, bool resetRotation) {
  CameraControllerBase::Activate(duration, resetRotation);
  if (resetRotation) {
    m_cameraSystem.m_CamTarget.m_rotation = StartingView(Cross(m_cameraSystem.GetNode().Right(), Vec3::Up));
  }
  m_collisionDistance = 0;
}

Quat RegularCameraController::StartingView(Vec3 forward) const {
  const float down = m_regularCameraParams->m_cameraActivationStartingPitch / -90;
  return Quat::LookRotation(forward.Normalized() * (1 - down) - Vec3::Up * down);
}

/// Uses the pitch that the player has chosen. During a transition, the camera itself still has another one.
RegularCameraController::Offset RegularCameraController::GetCameraOffsetFromPitch() const {
  const RegularCameraParams& params = *m_regularCameraParams;
  const float up = -ComputeCorrectedAngle(m_cameraSystem.m_CamTarget.m_rotation.ToEuler().x);
  if (up <= 0) return {params.m_minHeightFromTarget, params.m_maxDistanceFromTarget};
  const float max = Max(Abs(params.m_freeCamMinMaxPitch.x), 1e-3f);
  const float ratio = params.m_offsetRatioFromTargetOnAngleRatio.At(up / max);
  return {Lerp(params.m_minHeightFromTarget, params.m_maxHeightFromTarget, ratio),
          Lerp(params.m_maxDistanceFromTarget, params.m_minDistanceFromTarget, ratio)};
}

/// Ceilings limit the target's height.
void RegularCameraController::UpdateTargetPosition() {
  const Vec3 up = m_cameraSystem.Followed().Up();
  Vec3 feet = FollowedPoint();
  if (GameManager::IsInReplay()) UpdateTargetPositionOffset(feet);
  const Vec3 chest = feet + up, target = feet + up * GetCameraOffsetFromPitch().m_vertical;
  m_cameraSystem.m_CamTarget.m_position = StopAtWalls(chest, target);
}

Vec3 RegularCameraController::FollowedPoint() const {
  const Ref<PlayerInfo> info =
      m_regularCameraParams->m_followHipsMovement ? Utils::GetPlayerInfo(m_cameraSystem.Pawn()) : nullptr;
  return (info && info->HipsBone() ? *info->HipsBone() : m_cameraSystem.Followed()).Position();
}

void RegularCameraController::UpdateTargetPositionOffset(Vec3& target) {
  const RegularCameraParams& params = *m_regularCameraParams;
  const float step = params.m_changeTargetLocationSpeed * m_cameraSystem.GetWorld().GetTime().RealDelta();
  const auto move = [&](float& offset, int axis, float limit) {
    const float candidate = offset + Devices().Axis(axis) * step;
    if (Abs(candidate) < limit) offset = candidate;
  };
  if (Input().IsButtonPressed(ClientButtonType::ReplayOffsetCamera)) {
    move(m_xOffset, InputActionIds::MoveX, params.m_maxOffsetReplayX);
    move(m_yOffset, InputActionIds::MoveY, params.m_maxOffsetReplayY);
  }
  if (Input().IsButtonPressed(ButtonType::Cancel)) m_xOffset = m_yOffset = 0;
  if (const auto* player = dynamic_cast<const PlayerBHV*>(m_cameraSystem.Pawn())) {
    target += m_cameraSystem.GetNode().Right() * m_xOffset + player->PlayerRotation() * Vec3::Up * m_yOffset;
  }
}

void RegularCameraController::UpdateCameraPosition(float deltaTime) { MoveTo(FindPosition(deltaTime), deltaTime); }

/// A wall moves the camera closer immediately. Afterwards it returns slowly, so that a row of pillars doesn't make it
/// jump.
Vec3 RegularCameraController::FindPosition(float deltaTime) {
  constexpr float ReturnSpeed = 6;
  const Pose& target = m_cameraSystem.m_CamTarget;
  const Vec3 wanted = PositionBehindTarget(target.m_rotation);
  const float behindWall = Distance(wanted, StopAtWalls(target.m_position, wanted));
  m_collisionDistance = Max(behindWall, m_collisionDistance - ReturnSpeed * deltaTime);
  return wanted - ClampLength(wanted - target.m_position, m_collisionDistance);
}

/// In replays, the player can zoom. The Cancel button resets the zoom.
void RegularCameraController::UpdateCameraFov(float deltaTime) {
  const RegularCameraParams& params = *m_regularCameraParams;
  const bool isInReplay = GameManager::IsInReplay();
  if (isInReplay && Input().IsButtonPressed(ButtonType::Cancel)) {
    CameraObject().m_fieldOfView = m_DefaultFov;
    return;
  }
  if (!params.m_enableManualZoom || !isInReplay) return CameraControllerBase::UpdateCameraFov(deltaTime);
  ZoomManually(params.m_manualZoomSpeed * deltaTime, params.m_manualZoomFovRange);
}

// AutoCameraController

void AutoCameraController::UpdateTargetPosition() {
  m_cameraSystem.m_CamTarget.m_position =
      m_cameraSystem.Followed().Position() + Vec3::Up * m_regularCameraParams->m_camTargetVerticalOffset;
}

void AutoCameraController::UpdateTargetRotation(float) {
  const Vec3 forward = m_cameraSystem.Followed().Forward();
  m_cameraSystem.m_CamTarget.m_rotation = StartingView({forward.x, 0, forward.z});
}

float AutoCameraController::GetDistance() const {
  return Vec2{m_regularCameraParams->m_followDistanceFromTarget, m_regularCameraParams->m_followHeightFromTarget}
      .Length();
}

/// Stops while the game is paused.
void AutoCameraController::UpdateCameraPosition(float) {
  const float deltaTime = ScaledDeltaTime();
  m_cameraSystem.GetNode().SetPosition(Glide(FindPosition(deltaTime), deltaTime));
}

}  // namespace Zanter
