#include "client/game/match/prediction/ClientPerformanceTracker.h"

#include "base/logging/Logs.h"
#include "base/settings/Settings.h"

namespace Zanter {

using Limits = Settings::Client::PerformanceTracker;

ClientPerformanceTracker::ClientPerformanceTracker()
    : m_UsePredictionMultiTick(Settings::Client::EnableMultiFramePrediction.Value()) {}

bool ClientPerformanceTracker::Update(bool rollbackOccurred, float frameDuration, int64_t now) {
  if (!Limits::IsTrackingEnabled.Value() || m_recoveryFailed) return false;
  m_rollback.Update(rollbackOccurred ? 1 : 0);
  m_frameDuration.Update(frameDuration);
  if (m_rollback.IsFull()) m_maxRollbackPercentage = std::max(m_maxRollbackPercentage, RollbackPercentage());
  m_consecutiveRollbacks = rollbackOccurred ? m_consecutiveRollbacks + 1 : 0;
  m_maxConsecutiveRollbacks = std::max(m_maxConsecutiveRollbacks, m_consecutiveRollbacks);
  m_recoveryStarted = m_recoverySucceeded = false;

  if (!IsInDeathSpiral()) {
    EndDeathSpiral();
  } else if (!m_recoveryActive) {
    Detect(now);
  } else if (float(now - m_recoveryStart) > Limits::RecoveryDurationMilliseconds.Value()) {
    return GiveUp();
  }
  return false;
}

bool ClientPerformanceTracker::IsInDeathSpiral() const {
  return m_rollback.IsFull() && RollbackPercentage() > float(Limits::RollbackLimit.Value()) &&
         m_frameDuration.average() > Limits::FrameDurationLimit.Value();
}

void ClientPerformanceTracker::Detect(int64_t now) {
  if (m_frameHistoryLastUpdate < 0) {
    m_frameHistoryLastUpdate = now;
    m_frameHistoryElapsed = 0;
    return Logs::LogInfo(Logs::Cat::PREDICTION, "Client has entered death spiral detection phase");
  }
  // Each frame adds the whole time since the last sample again, so samples are taken sooner if frames are slow.
  m_frameHistoryElapsed += now - m_frameHistoryLastUpdate;
  if (m_frameHistoryElapsed < k_frameHistoryDelay) return;
  m_frameHistoryElapsed -= k_frameHistoryDelay;
  m_frameHistoryLastUpdate = now;
  m_frameDurationHistory.Add(m_frameDuration.average());

  if (m_frameDurationHistory.Count() < k_historySize) return;
  if (!AreFramesGettingShorter()) return StopDetection();
  m_recoveryStart = now;
  m_recoveryActive = m_recoveryStarted = true;
  m_UsePredictionMultiTick = false;
  Logs::LogInfo(Logs::Cat::PREDICTION, "Client has entered death spiral recovery phase");
}

/// Uses the slope of the regression line through the samples.
bool ClientPerformanceTracker::AreFramesGettingShorter() const {
  static_assert(k_historySize == 5);
  const CircularList<float>& y = m_frameDurationHistory;
  return 2 * (y[4] - y[0]) + (y[3] - y[1]) < 0;  // calculated from differences, so that equal samples give exactly 0
}

bool ClientPerformanceTracker::GiveUp() {
  m_recoveryFailed = true;
  Logs::LogWarning(Logs::Cat::PREDICTION, "Client death spiral recovery has failed.");
  const bool leaves = Limits::KickPlayers.Value();
  Logs::LogError(Logs::Cat::PREDICTION,
                 leaves ? "Client has been kicked out of the game for performance issues."
                        : "Client death spiral recovery has failed.  But we aren't configured to kick the user out.");
  return leaves;
}

void ClientPerformanceTracker::EndDeathSpiral() {
  if (m_recoveryActive) {
    m_recoveryActive = false;
    m_recoverySucceeded = true;
    m_UsePredictionMultiTick = Settings::Client::EnableMultiFramePrediction.Value();
    Logs::LogInfo(Logs::Cat::PREDICTION, "Client has recovered from a death spiral.");
  }
  StopDetection();
}

void ClientPerformanceTracker::StopDetection() {
  m_frameHistoryLastUpdate = -1;
  m_frameDurationHistory.Clear();
}

}  // namespace Zanter
