#include "client/game/match/camera/controllers/SplineCameraController.h"

#include "base/events/UIEvents.h"
#include "base/logging/Logs.h"
#include "client/game/match/arena/CameraSpline.h"
#include "client/game/match/camera/CameraHandler.h"
#include "client/game/match/camera/CameraSystem.h"
#include "engine/render/Camera.h"
#include "engine/shots/Spline.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

const CameraHandler* SplineCameraController::Handler() const {
  return Skater() ? CameraHandler::Of(*Skater()) : nullptr;
}

const CameraPhaseData* SplineCameraController::Phase() const {
  const CameraHandler* handler = Handler();
  return handler ? handler->CurrentCameraPhaseData() : nullptr;
}

void SplineCameraController::Activate(float duration, bool) {
  CameraControllerBase::Activate(duration, false);
  m_SplineTravelRatio = m_PlayerTransitionRatio = 0;
  const Ref<CameraSpline> path = Handler() ? Handler()->CameraSpline() : nullptr;
  m_BezierSpline = path ? path->Spline() : nullptr;
  if (!m_BezierSpline) {
    Logs::LogError(Logs::Cat::CAMERA,
                   "SplineCameraFollower : No spline was specified for the camera, the controller will not work.");
  }
  CameraObject().m_fieldOfView = m_CameraParams.m_DefaultFov;

  const CameraPhaseData* phase = Phase();
  m_HideHud = phase && phase->m_HideHudOnSpline;
  if (phase) m_CurrentSplineMode = phase->m_SplineMode;
  if (m_HideHud) {
    EventsContainer::UI::FireUpdateUIScreenVisibility(ScreenType::Hud, false, m_CameraParams.m_HUDFadeOutTime);
  }
  if (path) path->TravelSound().Play();
}

void SplineCameraController::Deactivate() {
  if (!std::exchange(m_HideHud, false)) return;
  EventsContainer::UI::FireUpdateUIScreenVisibility(ScreenType::Hud, true, m_CameraParams.m_HUDFadeInTime);
}

void SplineCameraController::Advance(const CameraPhaseData& phase, float deltaTime) {
  const bool isNewMode = std::exchange(m_CurrentSplineMode, phase.m_SplineMode) != phase.m_SplineMode;
  const float step = deltaTime * phase.m_SplineTravelSpeed;
  if (m_CurrentSplineMode == Mode::FollowSpline) {
    m_SplineTravelRatio = isNewMode ? 0 : m_SplineTravelRatio + step;
  } else {
    m_PlayerTransitionRatio = isNewMode ? 0 : Clamp01(m_PlayerTransitionRatio + step);
  }
}

float SplineCameraController::BlendToPlayer() const {
  if (m_CurrentSplineMode == Mode::FollowSpline) return 0;
  return m_CurrentSplineMode == Mode::SplineToPlayer ? m_PlayerTransitionRatio : 1 - m_PlayerTransitionRatio;
}

void SplineCameraController::UpdateCameraPosition(float deltaTime) {
  const CameraPhaseData* phase = Phase();
  if (!m_BezierSpline || !phase) return;
  Advance(*phase, deltaTime);
  const Ref<Node>& eyes = Skater()->ProtoBB().CurrentVisual().m_LookAtEyesTransform;
  const Vec3 player =
      (eyes ? *eyes : m_cameraSystem.Followed()).WorldPose().TransformPoint(phase->m_SplinePlayerLocalOffset);
  const Vec3 onSpline = m_BezierSpline->At(m_SplineTravelRatio).m_position;
  m_cameraSystem.GetNode().SetPosition(Lerp(onSpline, player, BlendToPlayer()));
}

void SplineCameraController::UpdateCameraRotation(float) {
  if (!m_BezierSpline) return;
  const Quat onSpline = m_BezierSpline->At(m_SplineTravelRatio).m_rotation;
  m_cameraSystem.GetNode().SetRotation(Slerp(onSpline, m_cameraSystem.Followed().Rotation(), BlendToPlayer()));
}

}  // namespace Zanter
