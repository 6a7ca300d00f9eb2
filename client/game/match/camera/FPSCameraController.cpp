#include "client/game/match/camera/FPSCameraController.h"

#include "base/logging/Logs.h"
#include "client/game/match/camera/CameraHandler.h"
#include "client/game/match/camera/CameraSystem.h"
#include "shared/input/BillboardTargetingSettings.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {

FPSCameraController::FPSCameraController(CameraSystem& system, const FPSCameraParams& params)
    : RegularCameraController(system, params), m_FPSCameraParams(params) {
  if (params.m_CamHorizontalSensitivityCurve.Keys().empty() || params.m_CamVerticalSensitivityCurve.Keys().empty()) {
    Logs::LogError(Logs::Cat::GAMEPLAY,
                   "You need to set camera sensitivity curves for the FPS cam, they should never be null");
  }
}

CameraHandler* FPSCameraController::Handler() const { return Skater() ? CameraHandler::Of(*Skater()) : nullptr; }

void FPSCameraController::Activate(float duration, bool resetRotation) {
  RegularCameraController::Activate(duration, resetRotation);
  m_CamRotationBefore = m_cameraSystem.m_CamTarget.m_rotation;
}

/// Calculates where the eyes will be after the body has been bent towards the view.
void FPSCameraController::UpdateTargetPosition() {
  RegularCameraController::UpdateTargetPosition();
  const PawnProto* skater = Skater();
  if (!skater || !m_FPSCameraParams.m_followHeadMovement) return;
  const ProtoVisual& visual = skater->ProtoBB().CurrentVisual();
  const Ref<Node> eyes = visual.m_LookAtEyesTransform ? visual.m_LookAtEyesTransform : visual.m_HeadTransform;
  if (!eyes || !visual.m_Spine2Transform) return;

  const Quat spine = visual.m_Spine2Transform->Rotation();
  visual.m_Spine2Transform->SetRotation(m_CamRotationBefore);
  const Vec3 position = eyes->Position() + m_cameraSystem.Followed().Up() * GetCameraOffsetFromPitch().m_vertical;
  visual.m_Spine2Transform->SetRotation(spine);

  // If a skater leans over a wall, the camera must not be inside of the wall.
  const Vec3 body = m_cameraSystem.Followed().Position();
  m_cameraSystem.m_CamTarget.m_position = StopAtWalls({body.x, position.y, body.z}, position);
}

void FPSCameraController::UpdateTargetRotation(float deltaTime) {
  const Quat free = TurnFreely(m_CamRotationBefore, deltaTime);
  CameraHandler* const handler = Handler();
  if (const std::optional<Swing> swing = FindSwing()) {
    m_LockTargetRotationSpeedRatio = Clamp01(m_LockTargetRotationSpeedRatio + swing->m_speed * deltaTime);
    const float part = 1 - std::pow(1 - m_LockTargetRotationSpeedRatio, deltaTime * 60);
    m_CamRotationBefore = TurnTowards(m_CamRotationBefore, Quat::LookRotation(swing->m_direction), part, deltaTime);
  } else if (!handler || !(handler->IsFollowingTarget() || handler->IsCameraControlDisabled())) {
    m_CamRotationBefore = free;
    m_LockTargetRotationSpeedRatio = 0;
  }
  if (const auto turned = handler ? handler->GetRotationOverride() : std::nullopt) m_CamRotationBefore = *turned;
  m_cameraSystem.m_CamTarget.m_rotation = m_CamRotationBefore;
  MoveWithHead();
}

std::optional<FPSCameraController::Swing> FPSCameraController::FindSwing() {
  const CameraHandler* handler = Handler();
  if (!handler) return {};
  PawnProto* const skater = Skater();
  const PawnContext& context = skater->Context();
  const Pose body = m_cameraSystem.Followed().WorldPose();
  const Vec3 camera = m_cameraSystem.GetNode().Position();
  const float speed =
      Input().m_CamTargetLocked ? m_FPSCameraParams.m_rotationToLockTargetSpeed : m_FPSCameraParams.m_rotationSnapSpeed;

  if (!handler->DoLookAt()) {
    m_LookAtCameraOffset.reset();
  } else if (!m_LookAtCameraOffset) {
    m_LookAtCameraOffset =
        body.m_rotation * Input().m_CameraOffset + Input().m_CameraForward * m_FPSCameraParams.m_lookAtDistance;
  }
  const Ref<Node> target = !context.m_DisableLockTarget ? handler->TargetTransform() : nullptr;
  if (m_target != target) m_LockTargetRotationSpeedRatio = 0;
  m_target = target;

  if (m_LookAtCameraOffset) return Swing{body.m_position + *m_LookAtCameraOffset - camera, speed};
  const Ref<BillboardTargetingSettings>& aim = skater->Settings().m_BillboardTargetingSettings;
  const Vec3 upwards = aim ? aim->m_TargetOffset : Vec3();  // aims at the body instead of the feet
  if (target) return Swing{target->Position() + upwards - camera, speed};
  if (handler->IsFollowingHitDirection()) {
    return Swing{body.m_position - context.m_HitDirection + upwards - camera, handler->FollowingHitDirectionSpeed()};
  }
  return {};
}

void FPSCameraController::MoveWithHead() {
  const PawnProto* skater = Skater();
  if (!skater || !skater->ProtoBB().IsFirstPerson()) return;
  const ProtoVisual& visual = skater->ProtoBB().CurrentVisual();
  if (!visual.m_Spine2Transform || !visual.m_HeadTransform) return;
  // Uses the rotation relative to the body, because a skater who leans forward keeps their head upright.
  const Quat motion = m_cameraSystem.Followed().Rotation().Inverse() * visual.m_HeadTransform->Rotation();
  visual.m_Spine2Transform->SetRotation(m_CamRotationBefore);
  const Vec3 view = (m_CamRotationBefore * motion).ToEuler();
  const Vec2 limits = m_FPSCameraParams.m_freeCamMinMaxPitch;
  m_cameraSystem.m_CamTarget.m_rotation =
      Quat::FromEuler(Clamp(ComputeCorrectedAngle(view.x), limits.x, limits.y), view.y, view.z);
}

void FPSCameraController::UpdateCameraRotation(float) {
  m_cameraSystem.GetNode().SetRotation(m_cameraSystem.m_CamTarget.m_rotation);
}

float FPSCameraController::GetTargetFov() const {
  const int32_t fov = Handler() ? Handler()->TargetFovOverride() : 0;
  return fov != 0 ? float(fov) : RegularCameraController::GetTargetFov();
}

}  // namespace Zanter
