#include "client/input/RegularCameraController.h"

#include "client/input/CameraSystem.h"
#include "engine/world/World.h"

namespace Zanter {

void RegularCameraController::Activate(float duration, bool resetRotation) {
  CameraControllerBase::Activate(duration, resetRotation);
  if (resetRotation) {
    m_cameraSystem.m_CamTarget.m_rotation = StartingView(Cross(m_cameraSystem.GetNode().Right(), Vec3::Up));
  }
  m_localPlayerPositionLastFrame = m_cameraSystem.Followed().Position();
}

Quat RegularCameraController::StartingView(Vec3 forward) const {
  const float down = m_regularCameraParams.m_cameraActivationStartingPitch / -90;
  return Quat::LookRotation(forward.Normalized() * (1 - down) - Vec3::Up * down);
}

RegularCameraController::Offset RegularCameraController::GetCameraOffsetFromPitch() const {
  const RegularCameraParams& params = m_regularCameraParams;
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
  const Pose& target = m_cameraSystem.m_CamTarget;
  const Vec3 place = target.m_position - target.m_rotation * Vec3::Forward * GetCameraOffsetFromPitch().m_horizontal;
  m_isActivating ? Glide(place, deltaTime) : m_cameraSystem.GetNode().SetPosition(place);
}

void RegularCameraController::Glide(Vec3 to, float deltaTime) {
  Node& camera = m_cameraSystem.GetNode();
  const Vec3 followed = m_cameraSystem.Followed().Position();
  const Vec3 carried = camera.Position() + followed - m_localPlayerPositionLastFrame;
  camera.SetPosition(Lerp(carried, to, m_curSmoothCamPos * deltaTime));
  m_localPlayerPositionLastFrame = followed;
}

// By itself ----------------------------------------------------------------------------------------------------------

void AutoCameraController::UpdateTargetPosition() {
  m_cameraSystem.m_CamTarget.m_position =
      m_cameraSystem.Followed().Position() + Vec3::Up * m_regularCameraParams.m_camTargetVerticalOffset;
}

void AutoCameraController::UpdateTargetRotation(float) {
  const Vec3 forward = m_cameraSystem.Followed().Forward();
  m_cameraSystem.m_CamTarget.m_rotation = StartingView({forward.x, 0, forward.z});
}

/// Stands still with the game.
void AutoCameraController::UpdateCameraPosition(float) {
  const RegularCameraParams& params = m_regularCameraParams;
  const float distance = Vec2{params.m_followDistanceFromTarget, params.m_followHeightFromTarget}.Length();
  const Pose& target = m_cameraSystem.m_CamTarget;
  Glide(target.m_position - target.m_rotation * Vec3::Forward * distance, m_cameraSystem.GetWorld().GetTime().Delta());
}

}  // namespace Zanter
