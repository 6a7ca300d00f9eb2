#include "client/game/match/camera/controllers/BallCameraController.h"

#include "client/game/match/camera/CameraSystem.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

float AimSnapElasticity(const World& world) {
  const DataManager* data = world.Get<DataManager>();
  if (!data) return decltype(GameOptionsConfig::m_Gameplay)::DefaultAimSnapElasticityValue;
  return data->m_gameOptionsConfig.m_Gameplay.m_AimSnapElasticity;
}

}  // namespace

/// Limits the height of the target, so that the camera doesn't look up too steeply.
void BallCameraController::UpdateTargetPosition() {
  if (!m_curTarget) return;
  const Vec3 followed = m_cameraSystem.Followed().Position();
  Vec3 toTarget = m_curTarget->Position() + Vec3::Up * m_ballCameraParams.m_camTargetVerticalOffset - followed;
  const float limit =
      Tan(m_ballCameraParams.m_maxPitchInBallCam * RadiansPerDegree) * Vec2{toTarget.x, toTarget.z}.Length();
  toTarget.y = Clamp(toTarget.y, -limit, limit);
  m_cameraSystem.m_CamTarget.m_position = followed + toTarget;
}

void BallCameraController::UpdateCameraPosition(float) {
  const Vec3 eye = m_cameraSystem.Followed().Position() + Vec3::Up * m_ballCameraParams.m_playerVerticalOffset;
  const Vec3 direction = (m_cameraSystem.m_CamTarget.m_position - eye).Normalized();
  const Vec3 behind = eye - direction * m_ballCameraParams.m_minDistanceFromTarget;
  MoveTo(StopAtWalls(eye, behind) + m_cameraSystem.Shake(), ScaledDeltaTime());
}

/// A finger on the screen is a stick whose middle is where the drag has begun.
Vec2 BallCameraController::LookStick() {
  const Vec2 input = Input().m_CamInput;
  const bool isDragging = input != Vec2::Zero && !m_cameraSystem.IsControlledByGamepad();
  if (!isDragging) {
    m_dragStart.reset();
  } else if (!m_dragStart) {
    m_dragStart = input;
  }
  return m_dragStart ? ClampLength((input - *m_dragStart) * 2, 1) : input;
}

void BallCameraController::UpdateCameraRotation(float) {
  const BallCameraParams& params = m_ballCameraParams;
  const Vec2 stick = LookStick();
  const float speed = stick.SquaredLength() > 0
                          ? params.m_flickMovementSpeed
                          : params.m_elasticSlerpSpeed * AimSnapElasticity(m_cameraSystem.GetWorld());
  const float step = speed * ScaledDeltaTime();
  Node& camera = m_cameraSystem.GetNode();
  const Quat look = Quat::LookRotation(m_cameraSystem.m_CamTarget.m_position - camera.Position());
  if (m_isActivating) return camera.SetRotation(Slerp(camera.Rotation(), look, step));

  const float yaw = stick.x * params.m_freeCamMaxRelativeYaw * params.m_cameraStickLookModifierCurve.At(Abs(stick.x));
  const float pitch =
      -stick.y * params.m_freeCamMaxRelativePitch * params.m_cameraStickLookModifierCurve.At(Abs(stick.y));
  m_flickProgressionQuaternion = Slerp(m_flickProgressionQuaternion, Quat::FromEuler(pitch, yaw, 0), step);
  camera.SetRotation(look * m_flickProgressionQuaternion);
}

/// Only spectators can zoom.
void BallCameraController::UpdateCameraFov(float deltaTime) {
  if (!m_cameraSystem.m_IsDrone) return CameraControllerBase::UpdateCameraFov(deltaTime);
  ZoomManually(m_ballCameraParams.m_droneManualZoomSpeed * ScaledDeltaTime(), m_ballCameraParams.m_manualZoomFovRange);
}

}  // namespace Zanter
