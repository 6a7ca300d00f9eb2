#include "client/game/match/camera/CameraHandler.h"

#include "base/events/GameplayEvents.h"
#include "client/game/match/arena/CameraSpline.h"
#include "client/game/match/camera/CameraControllerBase.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/pawns/ProtoBodies.h"
#include "client/game/match/spawning/SpawnPointView.h"
#include "engine/world/World.h"
#include "shared/match/arena/GameModeItemManager.h"
#include "shared/match/spawning/SpawnPoint.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {
namespace {

using Modes = CameraPhaseData::CameraModeTypes;

CameraSystem::CameraType CameraOf(Modes mode) {
  switch (mode) {
    case Modes::FirstPerson: return CameraSystem::CameraType::FPSCam;
    case Modes::ThirdPerson: return CameraSystem::CameraType::Regular;
    case Modes::Spline: return CameraSystem::CameraType::SplineCam;
  }
  return CameraSystem::CameraType::FPSCam;
}

}  // namespace

CameraHandler* CameraHandler::Of(const PawnProto& pawn) {
  return static_cast<CameraHandler*>(pawn.GetHandler(HandlerID::Camera));
}

void CameraHandler::OnUpdate(float, PawnContext& context) {
  if (!m_PawnProto->ProtoBB().m_IsLocalPlayer) return;
  if (!m_CameraSystem) m_CameraSystem = CameraSystem::InGame();
  if (!m_CameraSystem) return;
  m_CurrentCameraPhaseData = context.m_CameraPhaseData;
  // Called before CopyRequests, so that an ability that starts to follow its target still gets the newest lock.
  SetTarget(context);
  UpdateType(context);
  CopyRequests(context);
  UpdateCameraTarget(context);
}

void CameraHandler::CopyRequests(const PawnContext& context) {
  m_TargetFovOverride = context.m_CameraFovOverride;
  m_IsFollowingTarget = context.m_IsFollowingTarget;
  m_IsFollowingHitDirection = context.m_IsFollowingHitDirection;
  m_FollowingHitDirectionSpeed = context.m_FollowingHitDirectionSpeed;
  m_IsCameraControlDisabled = context.m_IsCameraControlDisabled;
  m_DoLookAt = context.m_DoLookAt;
  m_NewCameraPhaseDataStarted = context.m_NewCameraPhaseDataStarted;
}

PawnProto* CameraHandler::CurrentTarget() const { return m_PawnProto->World().FindPawn(m_CurrentTargetID); }
POV CameraHandler::CurrentPOV() const { return m_PawnProto->ProtoBB().CurrentPOV(); }

void CameraHandler::SetRotationOverride(Quat rotation) {
  const bool isRotation = rotation.IsFinite() && Dot(rotation, rotation) > 1e-6f;
  if (isRotation) m_RotationOverride = rotation.Normalized();
}

// Camera and body

void CameraHandler::UpdateType(const PawnContext& context) {
  const Modes mode = context.m_CameraModeType, previous = std::exchange(m_CurrentCameraModeType, mode);
  if (mode != previous) {
    if (mode == Modes::Spline) m_CameraSpline = ResolveSpline(context.m_CameraPhaseData);
    // The way out of the skater's eyes would show the inside of their head.
    const bool isCut = previous == Modes::FirstPerson && mode == Modes::ThirdPerson;
    m_CameraSystem->SetCameraType(CameraOf(mode), isCut ? 0 : -1, true);
  }
  const POV pov = ComputeDesiredPOV(context);
  if (pov == CurrentPOV()) return;
  SwitchVisualForPOV(*m_PawnProto, pov);
  m_CameraSystem->UpdateLocalPlayer(*m_PawnProto);
}

Ref<CameraSpline> CameraHandler::ResolveSpline(const CameraPhaseData* phase) const {
  const auto* found = m_PawnProto->GetNode().GetWorld()->Get<GameModeItemManager>();
  if (!phase || phase->m_CameraModeType != Modes::Spline || !found) return {};
  const GameModeItemManager& items = *found;
  if (phase->m_SelectedCameraSplineSource == CameraPhaseData::CameraSplineSource::Identifier) {
    return items.GetIdentifiedItem<Zanter::CameraSpline>(GameModeItemType::CameraSpline,
                                                         phase->m_SplineCameraIdentifier);
  }
  const auto point =
      items.GetIdentifiedItem<SpawnPoint>(GameModeItemType::SpawnPoint, m_PawnProto->AssignedSpawnPointID());
  const Ref<SpawnPointView> view = point ? point->GetNode().Find<SpawnPointView>() : nullptr;
  return view ? view->SpawnCameraSpline() : nullptr;
}

POV CameraHandler::ComputeDesiredPOV(const PawnContext& context) {
  using enum CameraPhaseData::PovOverride;
  const auto requested = context.m_CameraPhaseData ? context.m_CameraPhaseData->m_DesiredPovOverride : None;
  if (requested != None) return requested == FirstPerson ? POV::FirstPerson : POV::ThirdPerson;
  return context.m_CameraModeType == Modes::FirstPerson ? POV::FirstPerson : POV::ThirdPerson;
}

// Target

/// While an ability follows its target, the target doesn't change. Otherwise, the target is the skater that the player
/// is locked on to.
void CameraHandler::SetTarget(const PawnContext& context) {
  const bool isLocked = context.m_Input.m_CamTargetLocked;
  const uint32_t wanted = isLocked ? context.m_Input.m_BillboardLockTargetNetworkID : context.m_TargetID;
  if (m_IsFollowingTarget) {
    if (!HasTarget() && wanted != PawnContext::NoTarget) TakeTarget(wanted, isLocked);
    return;
  }
  if (!isLocked || wanted == PawnContext::NoTarget) return RemoveTarget();
  if (wanted == m_CurrentTargetID) return;
  if (HasTarget()) EventsContainer::Gameplay::FireTargetLocked(m_CurrentTargetID, false);
  TakeTarget(wanted, isLocked);
}

void CameraHandler::TakeTarget(uint32_t networkId, bool isLocked) {
  const PawnProto* pawn = m_PawnProto->World().FindPawn(networkId);
  m_CurrentTargetID = pawn ? networkId : PawnContext::NoTarget;
  m_TargetTransform = pawn ? &pawn->GetNode() : nullptr;
  m_CameraSystem->GetCurrentCamera().ForgetCamMovement();  // only a later drag releases the target
  if (pawn && isLocked) EventsContainer::Gameplay::FireTargetLocked(networkId, false);
}

void CameraHandler::RemoveTarget() {
  if (!HasTarget()) return;
  m_CurrentTargetID = PawnContext::NoTarget;
  m_TargetTransform = nullptr;
  EventsContainer::Gameplay::FireTargetLocked(PawnContext::NoTarget, false);
}

void CameraHandler::UpdateCameraTarget(const PawnContext& context) {
  if (HasTarget() && !CanKeepTarget(context)) RemoveTarget();
}

bool CameraHandler::CanKeepTarget(const PawnContext& context) const {
  const PawnProto* target = CurrentTarget();
  if (!target || target->IsDeadOrSuspended() || m_PawnProto->IsDead()) return false;
  if (!context.m_Input.m_CamTargetLocked) return context.m_IsFollowingTarget;

  const bool isTurnedAway =
      m_CameraSystem->m_UnLockTargetOnCamInput && m_CameraSystem->GetCurrentCamera().HasCamMovement();
  return !isTurnedAway && context.m_Input.m_BillboardLockTargetNetworkID != PawnContext::NoTarget;
}

}  // namespace Zanter
