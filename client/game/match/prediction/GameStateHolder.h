#pragma once
#include "engine/data/Bytes.h"

#include <cstdint>
#include <utility>

namespace Zanter {
using namespace Engine;

/// Keeps the newest snapshot as it arrived, until the match applies it: of those that come within one frame, only the
/// last one costs any reading.
class GameStateHolder {
public:
  GameStateHolder() { m_stateData.reserve(UsualSize); }

  /// Drops what is no newer than the match already is. A leap far ahead counts only once the next snapshot agrees with
  /// it: after one damaged tick, all true snapshots would be old.
  void SetGameState(int32_t serverTick, Bytes snapshot, double now) {
    if (serverTick <= m_LastAppliedServerTick) return;
    const int32_t before = std::exchange(m_LastOfferedTick, serverTick);
    const bool isConfirmed = serverTick > before && int64_t(serverTick) - before <= LongestLeap;
    if (int64_t(serverTick) - m_LastAppliedServerTick > LongestLeap && !isConfirmed) return;
    m_LastReceivedTime = now;
    m_stateData.assign(snapshot.begin(), snapshot.end());
    m_LastReceivedServerTick = serverTick;
  }
  /// Counts the kept snapshot as applied, whatever comes of it. False when there is nothing new.
  bool BeginApplying() {
    if (m_LastReceivedServerTick <= m_LastAppliedServerTick) return false;
    m_LastAppliedServerTick = m_LastReceivedServerTick;
    return true;
  }

  Bytes StateData() const { return m_stateData; }
  int32_t LastAppliedServerTick() const { return m_LastAppliedServerTick; }
  /// In milliseconds.
  float TimeSinceLastSnapshot(double now) const { return float(now - m_LastReceivedTime) * 1000; }

private:
  static constexpr int32_t LongestLeap = 120;  // ticks
  static constexpr size_t UsualSize = 4096;    // no full match needs more, so none allocates while it runs

  Buffer m_stateData;
  int32_t m_LastReceivedServerTick = -1, m_LastAppliedServerTick = -1;
  int32_t m_LastOfferedTick = -1;  // believed or not
  double m_LastReceivedTime = 0;
};

}  // namespace Zanter
