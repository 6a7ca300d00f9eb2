#include "client/game/match/camera/controllers/FocusCameraController.h"

#include "client/game/audio/core/SoundController.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/render/Camera.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

bool AimsPrecisely(const World& world) {
  const DataManager* data = world.Get<DataManager>();
  return !data || data->m_gameOptionsConfig.m_Gameplay.m_AimMode == int(CameraSystem::AimType::Precise);
}

/// Returns the angle above the horizon in degrees.
float Elevation(Vec3 angles) { return (angles.x > 90 ? 360.0f : 0.0f) - angles.x; }

}  // namespace

FocusCameraController::FocusCameraController(CameraSystem& system, const FocusCameraParams& params)
    : CameraControllerBase(system, params), m_focusCameraParams(params) {
  system.CameraObject().m_fieldOfView = params.m_fovRange.x;
}

void FocusCameraController::Initialize() { SoundController::SetListenerFollower(&CameraObject()); }

void FocusCameraController::UpdateTargetPosition() {
  if (!IsThrowing()) return;
  const Node& followed = m_cameraSystem.Followed();
  m_cameraSystem.m_CamTarget.m_position = followed.Position() +
                                          followed.Up() * m_focusCameraParams.m_targetHeightOffset -
                                          followed.Right() * m_focusCameraParams.m_targetLeftOffset;
}

void FocusCameraController::UpdateTargetRotationInFreeCam(float) {
  if (!IsThrowing()) return;
  const Vec3 aim = m_cameraSystem.m_AimRotation.ToEuler();
  Vec3 camera = m_cameraSystem.GetNode().Rotation().ToEuler();
  UpdateCameraMovementOnAimType(aim, camera);
  const float band = m_focusCameraParams.m_aimPitchAngleFollowThreshold;
  const float elevation = Clamp(Elevation(camera), Elevation(aim) - band, Elevation(aim) + band);
  m_cameraSystem.m_CamTarget.m_rotation = Quat::FromEuler(-elevation, camera.y, 0);
}

void FocusCameraController::UpdateCameraMovementOnAimType(Vec3 aim, Vec3& camera) {
  const FocusCameraParams& params = m_focusCameraParams;
  const bool isPrecise = AimsPrecisely(m_cameraSystem.GetWorld());
  const float band = isPrecise ? params.m_aimYawAngleFollowThreshold : params.m_aimYawAngleFollowThreshold_Flick;
  const float toLeftEdge = aim.y - band - camera.y, toRightEdge = aim.y + band - camera.y;
  const bool isTooFarLeft = ComputeCorrectedAngle(toLeftEdge) > 0;
  m_cameraOnEdgeX = isTooFarLeft || ComputeCorrectedAngle(toRightEdge) < 0;
  if (!m_cameraOnEdgeX) return;
  const float step = isTooFarLeft ? toLeftEdge : toRightEdge, deltaTime = ScaledDeltaTime();
  const float max = isPrecise || deltaTime <= 0 ? Abs(step) : params.m_freeCamMaxTurnSpeed.x / deltaTime;
  camera.y += Clamp(step, -max, max);
}

float FocusCameraController::GetDistance() const {
  return Vec2{m_focusCameraParams.m_followDistanceFromTarget, m_focusCameraParams.m_followHeightFromTarget}.Length();
}

void FocusCameraController::UpdateCameraPosition(float) {
  MoveTo(PositionBehindTarget(m_cameraSystem.m_CamTarget.m_rotation), ScaledDeltaTime());
}

CameraControllerBase::Offset FocusCameraController::GetCameraOffsetFromPitch() const {
  const bool looksUp = m_cameraSystem.GetNode().Rotation().ToEuler().x > 180;
  const float ratio = looksUp ? ScaledDeltaTime() : 0;
  return {Lerp(1.5f, 1.8f, ratio), Lerp(3.2f, 1.3f, ratio)};
}

}  // namespace Zanter
