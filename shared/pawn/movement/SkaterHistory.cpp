#include "shared/pawn/movement/SkaterHistory.h"

namespace Zanter {

SkaterHistory::SkaterHistory() {
  constexpr size_t typicalCount = 16;
  for (Snapshot& snapshot : m_snapshots) snapshot.m_skaters.reserve(typicalCount);
}

void SkaterHistory::Add(int32_t snapshotTick, const Skater& skater) {
  Snapshot& snapshot = m_snapshots[Slot(snapshotTick)];
  if (snapshot.m_tick != snapshotTick) {
    snapshot.m_tick = snapshotTick;
    snapshot.m_skaters.clear();
  }
  snapshot.m_skaters.push_back(skater);
}

std::span<const SkaterHistory::Skater> SkaterHistory::At(int32_t snapshotTick, int32_t commandTick) const {
  if (snapshotTick < 0 || snapshotTick >= commandTick || commandTick - snapshotTick > MaxDelay) return {};
  const Snapshot& snapshot = m_snapshots[Slot(snapshotTick)];
  if (snapshot.m_tick != snapshotTick) return {};
  return snapshot.m_skaters;
}

Vec3 GetPushByOthers(std::span<const SkaterHistory::Skater> others, const SkaterHistory::Skater& skater, float radius,
                     float height) {
  constexpr float speed = 3.5f;         // m/s
  constexpr float fullDepth = 0.2f;     // metres of overlap at which the push reaches its full speed
  constexpr float minDistance = 0.05f;  // metres; below it, the direction of the push is arbitrary
  Vec3 push;
  for (const SkaterHistory::Skater& other : others) {
    Vec3 offset = skater.m_position - other.m_position;
    if (other.m_networkId == skater.m_networkId || Abs(offset.y) >= height) continue;
    offset.y = 0;
    const float distance = offset.Length(), depth = 2 * radius - distance;
    if (depth <= 0) continue;
    const Vec3 aside = skater.m_networkId < other.m_networkId ? Vec3::Right : -Vec3::Right;
    push += (distance > minDistance ? offset / distance : aside) * (speed * Min(depth / fullDepth, 1));
  }
  return ClampLength(push, speed);
}

}  // namespace Zanter
