#include "client/game/input/targeting/BrainServiceLocalAwareness.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "client/game/input/brain/BrainBase.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/show/CameraDirector.h"
#include "engine/physics/CollisionWorld.h"
#include "engine/render/Camera.h"
#include "shared/input/LocalAwarenessSettings.h"
#include "shared/pawn/data/PawnUtils.h"

namespace Zanter {
namespace {

Vec3 VisualPosition(const PawnProto& pawn) {
  const Ref<Node>& visual = pawn.ProtoBB().CurrentProtoVisual();
  return (visual ? *visual : pawn.GetNode()).Position();
}

/// Returns whether the list has changed.
bool SetListed(std::vector<PawnProto*>& list, PawnProto* pawn, bool isWanted) {
  if (isWanted == (std::ranges::count(list, pawn) > 0)) return false;
  isWanted ? list.push_back(pawn) : void(std::erase(list, pawn));
  return true;
}

}  // namespace

// LocalAwarenessEntry

LocalAwarenessEntry::LocalAwarenessEntry(const PawnProto& owner, BrainServiceLocalAwareness& service,
                                         ProtoNetworkComponent& observed)
    : m_OwnerPawn(owner),
      m_LocalAwarenessService(service),
      m_AwarenesSettings(service.Settings()),
      m_Observed(&observed),
      m_Pawn(observed.PawnProto()) {}

bool LocalAwarenessEntry::IsHostile() const {
  return PawnUtils::ComputeFightAttitude(m_OwnerPawn, *m_Pawn) == FightAttitude::Hostile;
}

void LocalAwarenessEntry::UpdateVisibility(double now) {
  if (!m_Observed) {
    m_Status = Status::NotDetected;
    return;
  }
  const bool isInRange = IsInRange();
  const bool isDue =
      m_LastLineOfSightTimestamp == 0 || now - m_LastLineOfSightTimestamp > double(m_AwarenesSettings.m_LOS_CheckDelay);
  const bool isTested = isInRange && isDue && m_LocalAwarenessService.RequestLOSCheckToken();
  if (isTested) m_LastLineOfSightTimestamp = now;

  const Status status = UpdateStatus(isTested, isTested && CheckVisibilityToPawn(), isInRange, now);
  if (status != m_Status && status == Status::DetectedButLostLOS) m_LineOfSightLostTimestamp = now;
  m_Status = status;
}

bool LocalAwarenessEntry::IsInRange() const {
  return !m_Pawn->IsDeadOrSuspended() && (VisualPosition(*m_Pawn) - VisualPosition(m_OwnerPawn)).SquaredLength() <=
                                             m_AwarenesSettings.m_SquareMaxDistance;
}

bool LocalAwarenessEntry::CheckVisibilityToPawn() const {
  const Vec3 origin = m_LocalAwarenessService.PlayerCamera()->GetNode().Position();
  const Vec3 toPawn = VisualPosition(*m_Pawn) + Vec3::Up * m_AwarenesSettings.m_LOS_TargetHeightOffset - origin;
  return !m_OwnerPawn.World().Collision().Raycast({origin, toPawn.Normalized()}, toPawn.Length(),
                                                  {.m_layers = m_AwarenesSettings.m_LOS_RaycastLayerMask});
}

LocalAwarenessEntry::Status LocalAwarenessEntry::UpdateStatus(bool isTested, bool hasLineOfSight, bool isInRange,
                                                              double now) const {
  if (hasLineOfSight) return Status::DetectedWithLOS;
  if (m_Status == Status::DetectedWithLOS && (isTested || !isInRange)) return Status::DetectedButLostLOS;
  const bool isForgotten = m_Status == Status::DetectedButLostLOS &&
                           now - m_LineOfSightLostTimestamp >= double(m_AwarenesSettings.m_LOS_ForgetDelay);
  return isForgotten ? Status::NotDetected : m_Status;
}

// BrainServiceLocalAwareness

void BrainServiceLocalAwareness::OnInitialize() {
  const PawnProto& owner = *m_OwnerBrain->PawnProto();
  m_PlayerCamera = CameraDirector::InGameCamera();
  m_AwarenessEntries.clear();
  for (std::vector<PawnProto*>* list : {&m_DetectedPawns, &m_DetectedEnemyPawns}) {
    list->clear();
    list->reserve(m_Skaters.size());
  }
  if (const auto& configs = owner.World().Tables().m_GlobalConfigs) {
    m_AwarenessSettings = configs->m_LocalAwarenessSettings;
  }
  if (!m_AwarenessSettings) {
    return Logs::LogError(Logs::Cat::GAMEPLAY,
                          "Error in LocalAwarenessService, there is no valid LocalAwarenessSettings...!");
  }
  for (const Ref<ProtoNetworkComponent>& skater : m_Skaters) {
    if (skater && skater->PawnProto() != &owner) m_AwarenessEntries.emplace_back(owner, *this, *skater);
  }
}

bool BrainServiceLocalAwareness::RequestLOSCheckToken() {
  return m_PlayerCamera && ++m_LOSChecksThisFrame <= m_AwarenessSettings->m_MaxLOSPerTick;
}

void BrainServiceLocalAwareness::PreUpdate(const BrainServiceContext&) {
  const double now = m_OwnerBrain->PawnProto()->World().EngineTime();
  m_LOSChecksThisFrame = 0;
  bool haveEnemiesChanged = false;
  for (LocalAwarenessEntry& entry : m_AwarenessEntries) {
    entry.UpdateVisibility(now);
    SetListed(m_DetectedPawns, entry.Pawn(), entry.IsDetected());
    haveEnemiesChanged |= SetListed(m_DetectedEnemyPawns, entry.Pawn(), entry.IsDetected() && entry.IsHostile());
  }
  if (haveEnemiesChanged) EventsContainer::Gameplay::FireUpdateEnemyDetectedPawnsVisibility(m_DetectedEnemyPawns);
}

}  // namespace Zanter
