#include "client/ui/hud/map/IndicatorSpacing.h"

#include "engine/canvas/core/RectTransform.h"
#include "engine/object/Node.h"

#include <algorithm>

namespace Zanter {
namespace {

Rect AreaAt(Vec2 position, Vec2 size) { return {position - Vec2{size.x / 2, 0}, position + Vec2{size.x / 2, size.y}}; }

}  // namespace

void IndicatorSpacing::AddPanels(const RectTransform& layer) {
  for (const IndicatorObstacle* obstacle : IndicatorObstacle::s_shown) {
    const RectTransform* transform = RectTransform::Of(obstacle->GetNode());
    const Rect pixels = transform ? transform->ScreenRect() : Rect();
    const auto from = layer.FromScreen(pixels.m_min), to = layer.FromScreen(pixels.m_max);
    if (from && to && !pixels.IsEmpty()) m_occupied.push_back({*from, *to});
  }
}

bool IndicatorSpacing::IsFree(const Rect& area) const {
  return std::ranges::all_of(m_occupied, [&](const Rect& other) { return Intersection(area, other).IsEmpty(); });
}

/// Tries positions at the four sides of each occupied area. Positions near the current one are preferred, because the
/// widget would move back and forth otherwise. Returns the anchor if nothing is free.
Vec2 IndicatorSpacing::FindFreePosition(Vec2 anchor, Vec2 current, Vec2 size, const Rect& positions) const {
  constexpr float Gap = 2;
  if (IsFree(AreaAt(anchor, size))) return anchor;
  Vec2 best = anchor;
  float lowestCost = 1e9f;
  for (const Rect& other : m_occupied) {
    const Vec2 low = other.m_min - Vec2{size.x / 2 + Gap, size.y + Gap};
    const Vec2 high = other.m_max + Vec2{size.x / 2 + Gap, Gap};
    for (const Vec2 at : {Vec2{low.x, anchor.y}, {high.x, anchor.y}, {anchor.x, low.y}, {anchor.x, high.y}}) {
      const float cost = Distance(at, anchor) + Distance(at, current);
      if (cost >= lowestCost || !positions.Contains(at) || !IsFree(AreaAt(at, size))) continue;
      best = at;
      lowestCost = cost;
    }
  }
  return best;
}

/// Returns the lowest position above the widgets that are stacked already. A widget begins to rise before it touches
/// them, so that widgets that pass each other don't jump.
Vec2 IndicatorSpacing::Stack(Vec2 anchor, Vec2 size) {
  for (const Rect& other : m_stacked) {
    if (anchor.y + size.y <= other.m_min.y) continue;  // below it, there is room
    const float gap = Max(Abs(other.Centre().x - anchor.x) - (other.Size().x + size.x) / 2, 0);
    anchor.y = Max(anchor.y, other.m_max.y - gap);
  }
  m_stacked.push_back(AreaAt(anchor, size));
  return anchor;
}

void IndicatorSpacing::Place(Placement& placement, Vec2 size, const Rect& bounds, bool isStacked, float seconds) {
  constexpr float Speed = 16;  // share of the remaining distance per second
  const Rect positions{bounds.m_min + Vec2{size.x / 2, 0}, bounds.m_max - Vec2{size.x / 2, size.y}};
  const Vec2 anchor = positions.Nearest(placement.m_anchor);
  if (std::exchange(placement.m_hasJumped, false)) placement.m_offset = placement.m_position - anchor;
  const Vec2 position =
      FindFreePosition(isStacked ? Stack(anchor, size) : anchor, anchor + placement.m_offset, size, positions);
  placement.m_offset = Lerp(placement.m_offset, position - anchor, 1 - std::exp(-Speed * seconds));
  placement.m_position = anchor + placement.m_offset;
  m_occupied.push_back(AreaAt(position, size));
}

}  // namespace Zanter
