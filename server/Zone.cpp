#include "server/Zone.h"

#include "shared/netcode/messages/match/SpawnInfoMessageData.h"

#include <algorithm>
#include <utility>

namespace Zanter::Server {

using enum ZoneStates;

namespace {

constexpr float ForgetsCaptureAfter = 5;  // seconds

/// Returns the part of `time` that has passed, with a maximum of 1.
float Share(float seconds, float time) { return time > seconds ? seconds / time : 1; }

}  // namespace

Zone::Zone(ControlZone& zone) : m_rules(zone), m_state(zone.NetworkedProperties()) {
  const bool isOwned = zone.m_StartStatus == ControlZone::StartZoneStatus::Captured;
  m_state.m_TeamOwner = m_state.m_CapturingTeam = isOwned ? zone.m_StartOwner : Nobody;
  m_state.m_ZoneIsCaptured = isOwned;
  m_state.m_CurrentState = isOwned ? Captured : Free;
}

/// `team` is the team of a skater in the zone, or Nobody if the zone is empty.
ZoneStates Zone::NextState(uint8_t team, bool isShared) const {
  const bool hasProgress = m_state.m_ZoneCaptureProgress > 0;
  if (Owner() == Nobody) {
    if (isShared) return CaptureConflict;
    if (team != Nobody) return Capturing;
    return hasProgress ? CapturePaused : Free;
  }
  if (isShared) return Contested;
  if (team != Nobody && team != Owner()) return Stealing;
  if (!hasProgress) return Captured;
  if (team == Owner()) return Clearing;
  const bool wasClearing = m_state.m_CurrentState == Clearing || m_state.m_CurrentState == ClearingPaused;
  return wasClearing ? ClearingPaused : StealingPaused;
}

void Zone::Tick(float seconds) {
  const uint8_t team = m_inside.empty() ? Nobody : m_inside.front()->m_team;
  const bool isShared = std::ranges::any_of(m_inside, [&](const auto* pawn) { return pawn->m_team != team; });
  m_state.m_NumberOfPlayers = int32_t(m_inside.size());
  m_state.m_CurrentState = NextState(team, isShared);
  m_abandoned = m_state.m_CurrentState == CapturePaused ? m_abandoned + seconds : 0;

  float& progress = m_state.m_ZoneCaptureProgress;
  switch (m_state.m_CurrentState) {
    case Capturing: return Advance(team, Share(seconds, m_rules.m_TimeToCaptureZone));
    case Stealing: return Advance(team, Share(seconds, m_rules.m_TimeToStealZone));
    case Clearing: progress = std::max(0.0f, progress - Share(seconds, m_rules.m_TotalTimeToClearZone)); return;
    case Captured: m_state.m_CapturingTeam = Owner(); return;
    case CapturePaused:
      if (m_abandoned >= ForgetsCaptureAfter) progress = 0;
      return;
    default: return;
  }
}

/// If another team was capturing the zone before, the progress starts again from 0.
void Zone::Advance(uint8_t team, float share) {
  float& progress = m_state.m_ZoneCaptureProgress;
  if (std::exchange(m_state.m_CapturingTeam, team) != team) progress = 0;
  progress += share;
  if (progress < 1) return;
  progress = m_state.m_ZoneTickProgress = 0;
  m_state.m_TeamOwner = team;
  m_state.m_ZoneIsCaptured = true;
  m_state.m_CurrentState = Captured;
}

bool Zone::IsScoreTickDue(float seconds) {
  if (Owner() == Nobody) return false;
  m_state.m_ZoneTickProgress += Share(seconds, m_rules.m_TimeIntervalToApplyEffect);
  if (m_state.m_ZoneTickProgress < 1) return false;
  m_state.m_ZoneTickProgress -= 1;
  return true;
}

}  // namespace Zanter::Server
