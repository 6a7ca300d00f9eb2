#include "client/input/RegularCameraController.h"

#include "client/input/CameraSystem.h"
#include "engine/world/World.h"

#include <limits>

namespace Zanter {

void RegularCameraController::SetParams(const RegularCameraParams& params) {
  SetBaseParams(params);
  m_regularCameraParams = &params;
}

void RegularCameraController::Activate(float duration, bool resetRotation) {
  CameraControllerBase::Activate(duration, resetRotation);
  if (resetRotation) {
    m_cameraSystem.m_CamTarget.m_rotation = StartingView(Cross(m_cameraSystem.GetNode().Right(), Vec3::Up));
  }
  m_localPlayerPositionLastFrame = m_cameraSystem.Followed().Position();
  m_room = std::numeric_limits<float>::infinity();
}

Quat RegularCameraController::StartingView(Vec3 forward) const {
  const float down = m_regularCameraParams->m_cameraActivationStartingPitch / -90;
  return Quat::LookRotation(forward.Normalized() * (1 - down) - Vec3::Up * down);
}

RegularCameraController::Offset RegularCameraController::GetCameraOffsetFromPitch() const {
  const RegularCameraParams& params = *m_regularCameraParams;
  const float up = -ComputeCorrectedAngle(m_cameraSystem.GetNode().Rotation().ToEuler().x);
  if (up <= 0) return {params.m_minHeightFromTarget, params.m_maxDistanceFromTarget};
  const float most = Max(Abs(params.m_freeCamMinMaxPitch.x), 1e-3f);
  const float ratio = params.m_offsetRatioFromTargetOnAngleRatio.At(up / most);
  return {Lerp(params.m_minHeightFromTarget, params.m_maxHeightFromTarget, ratio),
          Lerp(params.m_maxDistanceFromTarget, params.m_minDistanceFromTarget, ratio)};
}

void RegularCameraController::UpdateTargetPosition() {
  const Node& followed = m_cameraSystem.Followed();
  m_cameraSystem.m_CamTarget.m_position = followed.Position() + followed.Up() * GetCameraOffsetFromPitch().m_vertical;
}

void RegularCameraController::UpdateCameraPosition(float deltaTime) {
  const Vec3 place = PlaceBehindTarget(m_cameraSystem.m_CamTarget.m_rotation);
  MoveCamera(m_isActivating ? Glide(place, deltaTime) : place, deltaTime);
}

Vec3 RegularCameraController::Glide(Vec3 to, float deltaTime) {
  const Vec3 followed = m_cameraSystem.Followed().Position();
  const Vec3 carried = m_cameraSystem.GetNode().Position() + followed - m_localPlayerPositionLastFrame;
  m_localPlayerPositionLastFrame = followed;
  return Lerp(carried, to, m_curSmoothCamPos * deltaTime);
}

/// A wall pushes it closer at once. Then it takes its time, so that a row of pillars doesn't make it jump.
void RegularCameraController::MoveCamera(Vec3 to, float deltaTime) {
  constexpr float ReturnSpeed = 6;
  const Vec3 target = m_cameraSystem.m_CamTarget.m_position;
  const float room = FindRoom(to);
  m_room = Min(room, m_room + ReturnSpeed * deltaTime);
  m_cameraSystem.GetNode().SetPosition(target + (to - target).Normalized() * m_room);
}

// By itself ----------------------------------------------------------------------------------------------------------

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

/// Stands still with the game.
void AutoCameraController::UpdateCameraPosition(float) {
  const float deltaTime = m_cameraSystem.GetWorld().GetTime().Delta();
  MoveCamera(Glide(PlaceBehindTarget(m_cameraSystem.m_CamTarget.m_rotation), deltaTime), deltaTime);
}

}  // namespace Zanter
