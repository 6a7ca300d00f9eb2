#pragma once
#include "engine/data/Bytes.h"

#include <cstdint>
#include <utility>

namespace Zanter {
using namespace Engine;

/// Keeps the last snapshot that has arrived unread until the match applies it. If several arrive within one frame, only
/// the last one is decoded.
class GameStateHolder {
public:
  GameStateHolder() { m_stateData.reserve(InitialCapacity); }

  /// Drops the snapshot unless it is newer than the one last applied. The first snapshot that is more than MaxTickJump
  /// ahead is dropped as well, and the following ones are accepted: otherwise one corrupted tick number would make all
  /// valid snapshots look old.
  void SetGameState(int32_t serverTick, Bytes snapshot, double now) {
    if (serverTick <= m_LastAppliedServerTick) return;
    const int32_t before = std::exchange(m_LastOfferedTick, serverTick);
    const bool isConfirmed = serverTick > before && int64_t(serverTick) - before <= MaxTickJump;
    if (int64_t(serverTick) - m_LastAppliedServerTick > MaxTickJump && !isConfirmed) return;
    m_LastReceivedTime = now;
    m_stateData.assign(snapshot.begin(), snapshot.end());
    m_LastReceivedServerTick = serverTick;
  }
  /// Marks the stored snapshot as applied, even if decoding it fails later. Returns false if there is no new snapshot.
  bool BeginApplying() {
    if (m_LastReceivedServerTick <= m_LastAppliedServerTick) return false;
    m_LastAppliedServerTick = m_LastReceivedServerTick;
    return true;
  }

  Bytes StateData() const { return m_stateData; }
  int32_t LastAppliedServerTick() const { return m_LastAppliedServerTick; }
  /// In milliseconds. `now` is in seconds.
  float TimeSinceLastSnapshot(double now) const { return float(now - m_LastReceivedTime) * 1000; }

private:
  static constexpr int32_t MaxTickJump = 120;  // ticks
  // Large enough for a full match, so that no memory is allocated while it runs
  static constexpr size_t InitialCapacity = 4096;

  Buffer m_stateData;
  int32_t m_LastReceivedServerTick = -1, m_LastAppliedServerTick = -1;
  int32_t m_LastOfferedTick = -1;  // includes ticks that were rejected
  double m_LastReceivedTime = 0;
};

}  // namespace Zanter
