#include "shared/match/arena/ControlZone.h"

#include "base/events/GameplayEvents.h"
#include "engine/log/ProfileScope.h"
#include "engine/object/Node.h"
#include "engine/physics/Collider.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/match/scripting/PawnSelector.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {
namespace {

using Hub = EventsContainer::Gameplay;
using enum ZoneStates;

constexpr uint8_t Nobody = 255;

bool IsPaused(ZoneStates state) { return state == CapturePaused || state == StealingPaused || state == ClearingPaused; }
bool IsProgressing(ZoneStates state) { return state == Capturing || state == Stealing || state == Clearing; }

}  // namespace

void ControlZone::Describe(Schema<ControlZone>& schema) {
  using T = ControlZone;
  schema.Fields<&T::m_TimeToCaptureZone, &T::m_TimeToStealZone, &T::m_TotalTimeToClearZone,
                &T::m_TimeIntervalToApplyEffect, &T::m_ZoneEffect, &T::m_LurkerModeActivated, &T::m_StartStatus,
                &T::m_StartOwner, &T::m_GroupCaptureActivated, &T::m_GroupCapturePlayerCap,
                &T::m_GroupCaptureAcceleratorPerTeamMate, &T::m_GroupStealingAcceleratorPerTeamMate,
                &T::m_GroupClearingAcceleratorPerTeamMate, &T::m_DisplayName>();
  schema.Optional<&T::m_PatrolMapData, &T::m_ChokePoints>();
}

void ControlZone::OnAwake(ZanterBehaviourRegister& rbr) {
  NetworkedProperties().m_StateReceivedEvent.Add(Bind<&ControlZone::ApplyState>(this));
  NetworkedMapIngredient::OnAwake(rbr);
  rbr.Set(this, false, 1000);
}

void ControlZone::OnSwitched(bool isActivated) {
  GetNode().SetActive(isActivated);
  Hub::FireZoneActivationStatus(this, isActivated);
}

bool ControlZone::IsPawnInsideTarget(const PawnProto& pawn) const {
  const Ref<Collider> area = GetNode().Find<Collider>();
  std::vector<ColliderId> around;
  const Vec3 middle = pawn.GetPosition() + Vec3::Up * (pawn.Height() / 2);
  pawn.World().Collision().Overlap(Shape::OfSphere(0.01f), middle, {}, around, {.m_triggers = true});
  return area && std::ranges::count(around, area->Handle()) > 0;
}

std::vector<const PawnProto*> ControlZone::GetPawnsInsideTarget() const {
  std::vector<const PawnProto*> inside;
  const auto* match = GetWorld().Get<ISimulationWorld>();
  if (!match) return inside;
  for (const PawnProto* pawn : match->Pawns()) {
    if (!pawn->IsDeadOrSuspended() && IsPawnInsideTarget(*pawn)) inside.push_back(pawn);
  }
  return inside;
}

int32_t ControlZone::GetZoneGroupCaptureLevel() const {
  if (!m_GroupCaptureActivated) return 0;
  const auto level = [&](const std::vector<float>& accelerators) {
    return std::min(m_NumberOfPlayers, int32_t(accelerators.size()));
  };
  switch (m_CurrentState) {
    case Capturing: return level(m_GroupCaptureAcceleratorPerTeamMate);
    case Stealing: return level(m_GroupStealingAcceleratorPerTeamMate);
    case Clearing: return level(m_GroupClearingAcceleratorPerTeamMate);
    default: return 0;
  }
}

std::string ControlZone::DebugText() const {
  const std::string state(NameOf(m_CurrentState));
  return m_ZoneIsCaptured ? Format("{0}, of team {1}", state, m_CurrentTeamOwner) : state;
}

// Snapshots

void ControlZone::ApplyState(const ControlZoneMessageData& received) {
  const ProfileScope scope("ControlZoneClient.ApplyState");
  if (!std::exchange(m_hasState, true)) ApplyFirstState(received);
  const ZoneStates oldState = m_CurrentState;
  // Between two snapshots, another team can take the place of the one that was capturing the zone.
  const bool isTakenOver = IsProgressing(received.m_CurrentState) && received.m_CapturingTeam != m_CapturingTeam;
  if (received.m_CurrentState != oldState || received.m_TeamOwner != m_LastReceivedOwner || isTakenOver) {
    m_StateOrTeamChanged = true;
    m_CurrentState = received.m_CurrentState;
    m_ZoneIsCaptured = received.m_ZoneIsCaptured;
    ApplyOwners(received);
    if (m_CurrentState != oldState) Hub::FireControlZoneChangedState(this, oldState, m_CurrentState);
  }
  FireScoreEvents(received);
  m_captureProgress = received.m_ZoneCaptureProgress;
  m_NumberOfPlayers = received.m_NumberOfPlayers;
}

void ControlZone::ApplyFirstState(const ControlZoneMessageData& first) {
  m_CurrentTotalScoreOnTick = first.m_TotalScoreGivenOnZoneTick;
  if (!first.m_ZoneIsCaptured) return;
  m_CapturedStateInfo = {first.m_TeamOwner, true};
  m_CurrentTeamOwner = first.m_TeamOwner;
  m_PreviousTeamOwner = first.m_TeamOwner;
  m_CapturingTeam = first.m_CapturingTeam;  // not updated while the capture is paused
}

void ControlZone::ApplyOwners(const ControlZoneMessageData& received) {
  m_LastReceivedOwner = received.m_TeamOwner;
  if (m_CurrentState == Free || m_CurrentState == StealingPaused || m_CurrentState == ClearingPaused ||
      m_CurrentState == CaptureConflict) {
    return;
  }
  SetCurrentTeamOwner(received.m_TeamOwner);
  if (m_CurrentState != Contested) m_CapturingTeam = received.m_CapturingTeam;
}

void ControlZone::FireScoreEvents(const ControlZoneMessageData& received) {
  const auto difference = [](int32_t& total, int32_t newTotal) { return newTotal - std::exchange(total, newTotal); };
  if (const int32_t points = difference(m_CurrentTotalScoreOnZoneCapture, received.m_TotalScoreGivenOnZoneCapture)) {
    Hub::FireZoneNewCaptureOrLoss(this, m_CurrentTeamOwner, points);
  }
  if (const int32_t points = difference(m_CurrentTotalScoreOnZoneLoss, received.m_TotalScoreGivenOnZoneLoss)) {
    Hub::FireZoneNewCaptureOrLoss(this, uint8_t(m_PreviousTeamOwner), points);
  }
  if (const int32_t points = difference(m_CurrentTotalScoreOnTick, received.m_TotalScoreGivenOnZoneTick)) {
    m_ApplyEffect = true;
    Hub::FireZonePointsTick(this, points);
  }
}

// Updates per frame

void ControlZone::OnUpdate(float) {
  if (std::exchange(m_StateOrTeamChanged, false)) ApplyPendingChange();
  FireProgressEvents();
  if (std::exchange(m_ApplyEffect, false)) Hub::FireControlZoneVisualEvent();
}

void ControlZone::ApplyPendingChange() {
  m_changed.Raise();  // updates ControlZoneView before the events below are fired
  switch (m_CurrentState) {
    case Free: m_CapturedStateInfo = {m_CurrentTeamOwner, false}; return Hub::FireZoneFreed(this);
    case Capturing:
    case CapturePaused: return Hub::FireZoneCaptureStarted(this, m_CapturingTeam, GetZoneGroupCaptureLevel());
    case Captured: return FireCaptureEvents();
    case Stealing:
    case Clearing: return Hub::FireZoneStealingOrClearingStarted(this, m_CapturingTeam, GetZoneGroupCaptureLevel());
    case StealingPaused:
    case ClearingPaused: return Hub::FireZoneStealingOrClearingPaused(this, m_CapturingTeam);
    case Contested:
    case CaptureConflict: return Hub::FireZoneContested(this, m_CurrentTeamOwner, m_CapturingTeam);
  }
}

void ControlZone::FireCaptureEvents() {
  const uint8_t previousHolder = m_CapturedStateInfo.m_ZoneIsCaptured ? uint8_t(m_PreviousTeamOwner) : Nobody;
  m_CapturedStateInfo = {m_CurrentTeamOwner, true};
  if (previousHolder != m_CurrentTeamOwner) {
    Hub::FireControlZoneChangedOwner(this, previousHolder, m_CurrentTeamOwner);
  }
  Hub::FireZoneCaptured(this, previousHolder, m_CurrentTeamOwner);
}

void ControlZone::FireProgressEvents() {
  if (!IsProgressing(m_CurrentState) && !IsPaused(m_CurrentState)) return;
  if (IsProgressing(m_CurrentState)) {
    Hub::FireZoneGroupCaptureLevelUpdate(this, m_CapturingTeam, GetZoneGroupCaptureLevel());
  }
  Hub::FireZoneCaptureProgress(this, m_CapturingTeam, m_captureProgress, m_NumberOfPlayers);
}

}  // namespace Zanter
