#pragma once
#include "engine/math/Vec3.h"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

namespace Zanter {
using namespace Engine;

/// The solid skaters of recent snapshots, for lag compensation. A client only knows where the others were a moment ago.
/// So both ends calculate what a skater runs into from the snapshot that its command acknowledges, and get the same
/// result.
class SkaterHistory {
public:
  /// The longest time between a snapshot and a command that acknowledges it, in ticks. If it is longer, skaters pass
  /// through each other.
  static constexpr int32_t MaxDelay = 60;

  struct Skater {
    uint32_t m_networkId;
    Vec3 m_position;  // of its feet, as clients receive it
  };

  SkaterHistory();

  /// Add the snapshots by increasing tick, and their skaters in the server's order.
  void Add(int32_t snapshotTick, const Skater& skater);
  /// Returns an empty list if the snapshot is unknown or too old.
  std::span<const Skater> At(int32_t snapshotTick, int32_t commandTick) const;

private:
  struct Snapshot {
    int32_t m_tick = -1;
    std::vector<Skater> m_skaters;
  };
  static size_t Slot(int32_t tick) { return uint32_t(tick) % SlotCount; }

  // A rollback returns to the newest snapshot, and the commands after it may be as old as the delay allows.
  static constexpr size_t SlotCount = MaxDelay + 4;
  std::array<Snapshot, SlotCount> m_snapshots;  // by tick
};

/// Returns the velocity at which overlapping skaters push this one away, in m/s. It is slower than anybody walks, so
/// that a crowd can't lock a skater in.
Vec3 GetPushByOthers(std::span<const SkaterHistory::Skater> others, const SkaterHistory::Skater& skater, float radius,
                     float height);

}  // namespace Zanter
