#pragma once
#include "base/math/FloatRollingAverage.h"

#include <cstdint>

namespace Zanter {

/// Detects clients that are too slow for prediction: rollbacks make their frames long, and long frames cause more
/// rollbacks. The tracker then lets the client simulate once per frame instead of once per tick for a while. If that
/// doesn't help, the client should leave the match.
class ClientPerformanceTracker {
public:
  static constexpr int k_windowSize = 60, k_historySize = 5;
  static constexpr int64_t k_frameHistoryDelay = 200;  // milliseconds between two samples in the history

  ClientPerformanceTracker();

  /// Called once in each predicted frame. `now` is in milliseconds. Returns true if the client should leave the match.
  [[nodiscard]] bool Update(bool rollbackOccurred, float frameDuration, int64_t now);
  /// Whether each tick is simulated separately, rather than all ticks of a frame in one step.
  bool UsePredictionMultiTick() const { return m_UsePredictionMultiTick; }
  void SetUsePredictionMultiTick(bool use) { m_UsePredictionMultiTick = use; }
  // Recovery means that the client simulates only once per frame. RecoveryStarted and RecoverySucceeded are true only
  // until the next update.
  bool RecoveryActive() const { return m_recoveryActive; }
  bool RecoveryStarted() const { return m_recoveryStarted; }
  bool RecoverySucceeded() const { return m_recoverySucceeded; }
  /// Share of recent frames that rolled back, in percent.
  float RollbackPercentage() const { return m_rollback.average() * 100; }

  // The highest values so far.
  float MaxRollbackPercentage() const { return m_maxRollbackPercentage; }
  int32_t MaxConsecutiveRollbacks() const { return m_maxConsecutiveRollbacks; }

private:
  bool IsInDeathSpiral() const;
  void Detect(int64_t now);
  bool AreFramesGettingShorter() const;
  bool GiveUp();
  void EndDeathSpiral();
  void StopDetection();

  FloatLazyRollingAverage m_rollback{k_windowSize}, m_frameDuration{k_windowSize};
  CircularList<float> m_frameDurationHistory{k_historySize};
  int64_t m_frameHistoryLastUpdate = -1;  // -1 while nothing is being detected
  int64_t m_frameHistoryElapsed = 0;
  int64_t m_recoveryStart = -1;
  float m_maxRollbackPercentage = 0;
  int32_t m_consecutiveRollbacks = 0, m_maxConsecutiveRollbacks = 0;
  bool m_UsePredictionMultiTick;
  bool m_recoveryActive = false, m_recoveryFailed = false;
  bool m_recoveryStarted = false, m_recoverySucceeded = false;
};

}  // namespace Zanter
