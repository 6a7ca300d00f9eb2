#include "client/game/match/camera/CameraControllerBase.h"

#include "base/logging/Logs.h"
#include "base/utils/LayerInfo.h"
#include "client/game/match/camera/CameraSystem.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/world/World.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {
namespace {

/// Layers that the camera can't look through.
constexpr LayerMask Walls = 1u << LayerInfo::WorldLayerID | 1u << LayerInfo::PlaceableObjectLayerID;
constexpr float LensRadius = 0.2f;  // larger than the distance of the camera's near plane

}  // namespace

const ControlInputClass& CameraControllerBase::Input() const { return m_cameraSystem.Pawn()->m_ControlInput; }
Camera& CameraControllerBase::CameraObject() const { return m_cameraSystem.CameraObject(); }
Input& CameraControllerBase::Devices() const { return *m_cameraSystem.GetWorld().Get<Engine::Input>(); }
float CameraControllerBase::ScaledDeltaTime() const { return m_cameraSystem.GetWorld().GetTime().Delta(); }
PawnProto* CameraControllerBase::Skater() const { return dynamic_cast<PawnProto*>(m_cameraSystem.Pawn()); }

float CameraControllerBase::Direction(ClientButtonType more, ClientButtonType less) const {
  return Input().IsButtonPressed(more) ? 1.0f : Input().IsButtonPressed(less) ? -1.0f : 0.0f;
}

void CameraControllerBase::Activate(float duration, bool) {
  m_isActivating = true;
  m_drag.Reset();
  m_curSmoothLookAt = m_curSmoothCamPos = m_curSmoothFollowTargetYawRot = m_curSmoothFollowTargetPitchRot = 0;
  m_activationDuration = duration >= 0 ? duration : m_baseCameraParams->m_activationDuration;
  m_smoothingRemainingTime = m_activationDuration;
  m_localPlayerPositionLastFrame = m_cameraSystem.Followed().Position();
  if (m_cameraSystem.m_IsDrone) return;  // aim assist is off for spectators
  if (!Skater()) {
    return Logs::LogError(Logs::Cat::GAMEPLAY,
                          "The camera controller has a null local PawnProto. This is not expected behaviour.");
  }
  const PawnSettings& settings = Skater()->Settings();
  m_AdhesionSpeedLevel = settings.m_AdhesionLevel;
  m_AdhesionOnCamera = settings.m_AdhesionOnCamera;
  m_AdhesionOnMovement = settings.m_AdhesionOnMovement;
}

void CameraControllerBase::LateUpdate(float deltaTime) {
  if (m_isActivating) UpdateSmoothing(deltaTime);
  UpdateTargetPosition();
  UpdateTargetRotation(deltaTime);
  UpdateCameraPosition(deltaTime);
  UpdateCameraRotation(deltaTime);
  UpdateCameraFov(deltaTime);
}

void CameraControllerBase::UpdateSmoothing(float deltaTime) {
  m_smoothingRemainingTime = Max(0, m_smoothingRemainingTime - deltaTime);
  const float done = m_smoothingRemainingTime > 0 ? 1 - m_smoothingRemainingTime / m_activationDuration : 1;
  m_curSmoothLookAt = m_baseCameraParams->m_smoothLookAt * done;
  m_curSmoothCamPos = m_baseCameraParams->m_smoothCamPos * done;
  m_curSmoothFollowTargetYawRot = m_baseCameraParams->m_smoothFollowTargetYawRot * done;
  m_curSmoothFollowTargetPitchRot = m_baseCameraParams->m_smoothFollowTargetPitchRot * done;
  m_isActivating = done < 1;
  if (!m_isActivating) m_cameraSystem.CameraActivationCompletedEvent.Raise();
}

// Rotation

void CameraControllerBase::UpdateTargetRotation(float deltaTime) {
  IsFreeCamEnabled() ? UpdateTargetRotationInFreeCam(deltaTime) : UpdateTargetRotationInFollowAligned();
}

bool CameraControllerBase::IsFreeCamEnabled() const { return Input().m_CamInput.SquaredLength() > 0.01f; }

void CameraControllerBase::UpdateTargetRotationInFreeCam(float deltaTime) {
  Quat& view = m_cameraSystem.m_CamTarget.m_rotation;
  view = TurnFreely(view, deltaTime);
}

void CameraControllerBase::UpdateTargetRotationInFollowAligned() {
  Quat& view = m_cameraSystem.m_CamTarget.m_rotation;
  const BaseCameraParams& params = *m_baseCameraParams;
  const auto factor = [](const Curve& curve, float at) { return curve.Keys().size() > 1 ? curve.At(at) : 1; };
  const float speed = m_cameraSystem.Pawn()->GetVelocity().Length();
  const Vec3 to = m_curDirectionToFollowAligned, ahead = view * Vec3::Forward;
  const float yawPart =
      m_curSmoothFollowTargetYawRot *
      factor(params.m_modSmoothFollowTargetYawByDotProduct, to.x * ahead.x + to.z * ahead.z) *
      factor(params.m_modSmoothFollowTargetYawByPlayerSpeed, speed / Max(params.m_maxVelocity, 1e-3f));

  const Vec3 angles = view.ToEuler();
  const float yaw = ComputeCorrectedAngle(angles.y), pitch = ComputeCorrectedAngle(angles.x);
  const float step = ComputeCorrectedAngle(Atan2(to.x, to.z) * DegreesPerRadian - yaw);
  view = Quat::FromEuler(Lerp(pitch, GetDesiredFollowAlignedPitchAngle(), m_curSmoothFollowTargetPitchRot),
                         yaw + step * Clamp01(yawPart), 0);
}

Quat CameraControllerBase::TurnFreely(Quat view, float deltaTime) {
  const Vec2 turn = ComputeNewCamSpeed(deltaTime) * deltaTime;
  const Vec3 angles = view.ToEuler();
  const Vec2 limits = m_baseCameraParams->m_freeCamMinMaxPitch;
  const float pitch = Clamp(ComputeCorrectedAngle(angles.x) + turn.y, limits.x, limits.y);
  return Quat::FromEuler(pitch, angles.y + turn.x, 0);
}

Vec2 CameraControllerBase::ComputeNewCamSpeed(float deltaTime) {
  return ComputeNewCamSpeedFromAdhesion(ComputeInputSpeed(deltaTime));
}

Vec2 CameraControllerBase::ComputeInputSpeed(float deltaTime) {
  const PawnProto* skater = Skater();
  if (skater && skater->IsSuspended()) return {};  // the input dates from before the suspension
  const BaseCameraParams& params = *m_baseCameraParams;
  const Vec2 input = Input().m_CamInput;
  if (m_cameraSystem.IsControlledByGamepad()) {
    m_drag.Follow({});
    return {params.m_freeCamMaxTurnSpeed.x * input.x, -params.m_freeCamMaxTurnSpeed.y * input.y};
  }
  m_drag.Follow(input);
  if (deltaTime <= 0) return {};  // the distance that the finger has moved is used in the next frame
  const bool isAiming = skater && skater->HasAllTags(AbilityTags::IronSights);
  const Vec2 turn =
      m_drag.Turn(input, params.m_CamHorizontalSensitivityCurve, params.m_CamVerticalSensitivityCurve) / deltaTime;
  return {turn.x * (isAiming ? params.m_CamHorizontalSensitivityIronSightsMultiplier
                             : params.m_CamHorizontalSensitivityMultiplier),
          -turn.y * (isAiming ? params.m_CamVerticalSensitivityIronSightsMultiplier
                              : params.m_CamVerticalSensitivityMultiplier)};
}

/// Aim assist: a target attracts the view if the player is already turning towards it. Close to the target, any input
/// of the player is sufficient. The direction is in screen space, where up is positive.
Vec2 CameraControllerBase::ComputeNewCamSpeedFromAdhesion(Vec2 speed) const {
  PawnProto* const skater = Skater();
  const ControlInputClass& input = Input();
  if (!skater || input.m_CamTargetLocked || !m_cameraSystem.m_DoHorizontalCameraAdhesion ||
      skater->Context().m_DisableCameraAdhesion) {
    return speed;
  }
  const Vec2 pull = input.m_CamAdhesionDir.Normalized();
  const bool isTurning = input.m_CamInput.SquaredLength() > 0, isMoving = input.IsMoveInput();
  if (pull.SquaredLength() == 0 || !(isTurning || isMoving)) return speed;

  const bool helps = input.m_CamInAdhesionHardZone ||
                     (isTurning && Dot(Vec2{speed.x, -speed.y}.Normalized(), pull) > 0.05f) ||
                     (isTurning && isMoving && Dot(input.m_RawInput.Normalized(), pull) >= 0.05f);
  if (!helps) return speed;

  const float level = m_AdhesionSpeedLevel * input.m_CamInAdhesionLevelMultiplier;
  Vec2 pulled{pull.x * level, m_cameraSystem.m_DoVerticalCameraAdhesion ? -pull.y * level : 0};
  if (isTurning) pulled = pulled * m_AdhesionOnCamera + speed;
  return isMoving ? pulled * m_AdhesionOnMovement : pulled;
}

// Camera position

Vec3 CameraControllerBase::PositionBehindTarget(Quat view) const {
  return m_cameraSystem.m_CamTarget.m_position - view * Vec3::Forward * GetDistance() + m_cameraSystem.Shake();
}

Vec3 CameraControllerBase::StopAtWalls(Vec3 from, Vec3 to) const {
  const Vec3 displacement = to - from;
  const CollisionWorld& world = Physics::Of(m_cameraSystem.GetWorld());
  const auto wall = world.Sweep(Shape::OfSphere(LensRadius), from, {}, displacement, {.m_layers = Walls});
  return wall ? from + displacement.Normalized() * wall->m_distance : to;
}

Vec3 CameraControllerBase::Glide(Vec3 to, float deltaTime) {
  const Vec3 followed = m_cameraSystem.Followed().Position();
  const Vec3 carried = m_cameraSystem.GetNode().Position() + followed - m_localPlayerPositionLastFrame;
  m_localPlayerPositionLastFrame = followed;
  return Lerp(carried, to, m_curSmoothCamPos * deltaTime);
}

void CameraControllerBase::MoveTo(Vec3 position, float deltaTime) {
  m_cameraSystem.GetNode().SetPosition(m_isActivating ? Glide(position, deltaTime) : position);
}

Pose CameraControllerBase::QuickPeek() const {
  const Vec3 angles = m_cameraSystem.m_CamTarget.m_rotation.ToEuler();
  const Quat back = Quat::FromEuler(angles.x, angles.y + 180, 0);
  return {StopAtWalls(m_cameraSystem.m_CamTarget.m_position, PositionBehindTarget(back)), back};
}

void CameraControllerBase::UpdateCameraRotation(float deltaTime) {
  m_isActivating ? SmoothedLookAt(deltaTime) : HardLookAt();
}

void CameraControllerBase::HardLookAt() {
  const Pose& target = m_cameraSystem.m_CamTarget;
  Node& camera = m_cameraSystem.GetNode();
  const Vec3 direction = target.m_position - camera.Position();
  camera.SetRotation(direction.SquaredLength() > 0.01f ? Quat::LookRotation(direction) : target.m_rotation);
}

/// Turns to the direction in which the camera looks at the end of the transition. If it looked at the target on the
/// way, the picture would whirl whenever the camera passes the target.
void CameraControllerBase::SmoothedLookAt(float deltaTime) {
  Node& camera = m_cameraSystem.GetNode();
  const Quat end = m_cameraSystem.m_CamTarget.m_rotation;
  camera.SetRotation(TurnTowards(camera.Rotation(), end, m_curSmoothLookAt * deltaTime, deltaTime));
}

/// Yaw and pitch turn separately, because the shortest rotation between two views would tilt the horizon on the way.
Quat CameraControllerBase::TurnTowards(Quat from, Quat to, float part, float deltaTime) {
  const float maxTurn = 20 * Min(1, deltaTime * 60);  // degrees; more frames per second don't make the turn faster
  const Vec3 before = from.ToEuler(), after = to.ToEuler();
  const Vec2 remaining{DeltaAngle(before.x, after.x), DeltaAngle(before.y, after.y)};
  const Vec2 step = ClampLength(remaining * Clamp01(part), maxTurn);
  return Quat::FromEuler(before.x + step.x, before.y + step.y, 0);
}

void CameraControllerBase::ZoomManually(float step, Vec2 fovRange) {
  float& fov = CameraObject().m_fieldOfView;
  const float zoom = Direction(ClientButtonType::ReplayZoomIn, ClientButtonType::ReplayZoomOut);
  fov = Clamp(fov - zoom * step, fovRange.x, fovRange.y);
}

void CameraControllerBase::UpdateCameraFov(float deltaTime) {
  float& fov = m_cameraSystem.CameraObject().m_fieldOfView;
  const float wanted = GetTargetFov();
  const float speed = wanted < fov ? m_FovZoomInSpeed : m_FovZoomOutSpeed;
  fov = MoveTowards(fov, wanted, speed * deltaTime);
}

}  // namespace Zanter
