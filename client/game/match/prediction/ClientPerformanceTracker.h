#pragma once
#include "base/math/FloatRollingAverage.h"

#include <cstdint>

namespace Zanter {

/// Finds out when the client can't keep up: frames take long because of rollbacks, and cause more of them. It then
/// simulates once in a frame instead of once in a tick for a while; when that doesn't help, the client leaves.
class ClientPerformanceTracker {
public:
  static constexpr int k_windowSize = 60, k_historySize = 5;
  static constexpr int64_t k_frameHistoryDelay = 200;  // milliseconds

  ClientPerformanceTracker();

  /// Once in each predicted frame. True when the client should leave the match.
  [[nodiscard]] bool Update(bool rollbackOccurred, float frameDuration, int64_t milliseconds);
  /// Whether each tick is simulated on its own.
  bool UsePredictionMultiTick() const { return m_UsePredictionMultiTick; }
  void SetUsePredictionMultiTick(bool use) { m_UsePredictionMultiTick = use; }
  // Whether less is simulated at the moment, and whether that has begun or helped with the last update.
  bool RecoveryActive() const { return m_recoveryActive; }
  bool RecoveryStarted() const { return m_recoveryStarted; }
  bool RecoverySucceeded() const { return m_recoverySucceeded; }
  /// Of the last frames.
  float RollbackPercentage() const { return m_rollback.average() * 100; }

  // The worst so far.
  float MaxRollbackPercentage() const { return m_maxRollbackPercentage; }
  int32_t MaxConsecutiveRollbacks() const { return m_maxConsecutiveRollbacks; }

private:
  bool IsInTrouble() const;
  void Detect(int64_t milliseconds);
  bool AreFramesGettingShorter() const;
  bool GiveUp();
  void EndTrouble();
  void StopDetection();

  FloatLazyRollingAverage m_rollback{k_windowSize}, m_frameDuration{k_windowSize};
  CircularList<float> m_frameDurationHistory{k_historySize};
  int64_t m_frameHistoryLastUpdate = -1;  // -1: nothing is being detected
  int64_t m_frameHistoryElapsed = 0;
  int64_t m_recoveryStart = -1;
  float m_maxRollbackPercentage = 0;
  int32_t m_consecutiveRollbacks = 0, m_maxConsecutiveRollbacks = 0;
  bool m_UsePredictionMultiTick;
  bool m_recoveryActive = false, m_recoveryFailed = false;
  bool m_recoveryStarted = false, m_recoverySucceeded = false;
};

}  // namespace Zanter
