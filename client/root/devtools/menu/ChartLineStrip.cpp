#include "client/root/devtools/menu/ChartLineStrip.h"

namespace DebugMenu::Controls::Utils {

using Engine::Vec3;

void ChartLineStrip::SetValues(const Engine::Rect& rect, std::span<const float> values, size_t start, float min,
                               float max, float thickness) {
  const size_t count = values.size();
  if (count < 2 || count > m_capacity) return;
  const float range = std::max(max - min, 0.1f);
  const auto pointAt = [&](size_t step) {
    const auto [x, y] = rect.At({float(step) / float(count - 1), 1 - (values[(start + step) % count] - min) / range});
    return Vec3{x, y, 0};
  };
  Engine::MeshData strip;
  for (uint32_t segment = 0; segment + 1 < count; ++segment) {
    const Vec3 from = pointAt(segment), to = pointAt(segment + 1);
    const Vec3 along = (to - from).Normalized() * (thickness / 2), aside{-along.y, along.x, 0};
    strip.m_positions.insert(strip.m_positions.end(), {from + aside, from - aside, to + aside, to - aside});
    for (const uint32_t vertex : {0, 3, 2, 0, 1, 3}) strip.m_indices.push_back(4 * segment + vertex);
  }
  Mesh.Set(std::move(strip));
}

}  // namespace DebugMenu::Controls::Utils
