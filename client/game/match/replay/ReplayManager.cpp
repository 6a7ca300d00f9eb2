#include "client/game/match/replay/ReplayManager.h"

#include "base/events/GameplayEvents.h"
#include "engine/animation/Animator.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"

#include <algorithm>
#include <utility>

namespace Zanter {
namespace {

constexpr float StatesPerSecond = 60;

}  // namespace

void ReplayManager::Initialize(Node& parent, const GlobalConfigsAsset& configs) {
  m_time = &parent.GetWorld()->GetTime();
  m_configs = &configs;
  m_replayObject = parent.GetWorld()->Create("Replay", {.m_parent = &parent});
  m_fixedDeltaTime = m_time->Step();
  m_hub.Add<&ReplayManager::OnTimeAttackPlayerNewLap>(EventsContainer::Gameplay::TimeAttackPlayerNewLap, this);
}

void ReplayManager::TearDown() {
  ResetTimeScale();
  m_hub.Clear();
}

void ReplayManager::OnUpdate(float frameTime) {
  m_isUpdatingReplay = true;
  Advance(frameTime);
  m_isUpdatingReplay = m_isFirstUpdateSinceReplayStart = false;
}

void ReplayManager::Advance(float frameTime) {
  if (!IsInReplay() || m_isInPause) return;
  m_frameProgression += frameTime;
  if (m_frameProgression < m_fixedDeltaTime) return;
  const auto states = int32_t(m_frameProgression / m_fixedDeltaTime);
  m_frameProgression -= float(states) * m_fixedDeltaTime;
  SeekTo(m_currentStateIndex + states);
  if (m_currentStateIndex < m_lastReplayState) return;
  if (!IsInMatchReplay()) PauseReplay(true);
  m_frameProgression = 0;
}

// Start and end

void ReplayManager::StartReplay(Zanter::ReplayType type, float secondsBackInTime, PlayerBHV* starPlayer) {
  m_replayType = type;
  m_isFirstUpdateSinceReplayStart = true;
  m_isInPause = false;
  if (secondsBackInTime > 0) SeekTo(m_lastReplayState - int32_t(secondsBackInTime * StatesPerSecond));
  if (type == ReplayType::FileReplay) m_currentStateIndex = 0;
  EventsContainer::Gameplay::FireStartReplay(type, starPlayer);
  m_frameProgression = 0;
  if (IsMatchReplay(type)) m_replaySpeedIndex = m_replayNormalSpeed;
}

void ReplayManager::StopReplay() {
  ResetTimeScale();
  m_replayType = ReplayType::Undefined;
  EventsContainer::Gameplay::FireStopReplay();
}

void ReplayManager::OnReplayKeyPressed() {
  if (!IsInReplay()) return StartReplay(ReplayType::Normal);
  if (m_replayType == ReplayType::Normal) StopReplay();
}

/// A better lap replaces the replay that the player races against. After any other lap, that replay starts again.
void ReplayManager::OnTimeAttackPlayerNewLap(float lapTime) {
  const double now = m_time->Total();
  const double start = std::exchange(m_lastLapStartingTime, now);
  if (start < 0) return;
  const auto duration = float(now - start);
  const bool isRacing = m_replayType == ReplayType::TimeAttack;
  if (lapTime > 0 && (!isRacing || duration < m_bestLapDuration)) {
    if (isRacing) StopReplay();
    StartReplay(ReplayType::TimeAttack, duration);
    m_bestLapDuration = duration;
  } else if (isRacing) {
    RewindReplay(std::min(duration, m_bestLapDuration));
  }
}

// Time

void ReplayManager::SetSpeed(float speed) {
  m_time->SetScale(speed);
  m_time->SetStep(m_fixedDeltaTime * speed);
}

void ReplayManager::ResetTimeScale() {
  m_replaySpeedIndex = m_replayNormalSpeed;
  SetSpeed(ReplaySpeed());
}

void ReplayManager::PauseReplay(bool pause) {
  m_isInPause = pause;
  SetSpeed(pause ? 0 : ReplaySpeed());
}

void ReplayManager::UpdateReplaySpeed(bool faster) {
  const auto fastest = int32_t(m_replaySpeeds.size()) - 1;
  m_replaySpeedIndex = std::clamp(m_replaySpeedIndex + (faster ? 1 : -1), 0, fastest);
  SetSpeed(ReplaySpeed());
}

void ReplayManager::SeekTo(int32_t state) { m_currentStateIndex = std::clamp(state, 0, m_lastReplayState); }

void ReplayManager::RewindReplay(float length) {
  if (!(length > 0)) length = m_configs->m_ReplayRewindDuration;
  SeekTo(m_currentStateIndex - int32_t(length * StatesPerSecond));
  PauseReplay(false);
}

void ReplayManager::FastForwardReplay() {
  const float length = m_configs->m_ReplayFastForwardDuration;
  SeekTo(m_currentStateIndex + int32_t(length * StatesPerSecond));
}

void ReplayManager::ResetAnimController(Animator& animator, bool isGrounded) {
  animator.SetGraph(animator.Graph());
  animator.Set("isGrounded", isGrounded);
  animator.Set("Reset", 1);
}

}  // namespace Zanter
