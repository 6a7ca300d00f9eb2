#include "client/ui/hud/map/IndicatorSpacing.h"

#include "engine/canvas/core/Rect.h"
#include "engine/object/Node.h"

namespace Zanter {

void IndicatorSpacing::Begin(const Rect& layer) {
  m_screen = layer.Inside();
  m_taken.clear();
  for (const IndicatorObstacle* obstacle : IndicatorObstacle::s_shown) {
    const Rect* rect = Rect::Of(obstacle->GetNode());
    const Area pixels = rect ? rect->OnScreen() : Area();
    const auto from = layer.FromScreen(pixels.m_min), to = layer.FromScreen(pixels.m_max);
    if (from && to && !pixels.IsEmpty()) m_taken.push_back({*from, *to});
  }
}

bool IndicatorSpacing::IsFree(Vec2 at, Vec2 half) const {
  const Vec2 from = at - half, to = at + half;
  return std::ranges::none_of(m_taken, [&](const Area& taken) {
    return from.x < taken.m_max.x && to.x > taken.m_min.x && from.y < taken.m_max.y && to.y > taken.m_min.y;
  });
}

/// Tries positions at the four sides of each occupied area. Positions near the current one are preferred, because the
/// indicator would flicker otherwise.
std::optional<Vec2> IndicatorSpacing::FindShift(const Placement& placement, Vec2 half, float leeway) const {
  constexpr float Gap = 2;
  const Vec2 wanted = placement.m_wanted;
  if (IsFree(wanted, half)) return Vec2();
  std::optional<Vec2> best;
  float lowestCost = 1e9f;
  for (const Area& taken : m_taken) {
    const Vec2 low = taken.m_min - half - Vec2{Gap, Gap}, high = taken.m_max + half + Vec2{Gap, Gap};
    for (const Vec2 at : {Vec2{low.x, wanted.y}, {high.x, wanted.y}, {wanted.x, low.y}, {wanted.x, high.y}}) {
      const Vec2 shift = at - wanted;
      const float cost = shift.Length() + Distance(shift, placement.m_shift) / 4;
      if (shift.Length() > leeway || cost >= lowestCost) continue;
      if (!m_screen.Contains(at - half) || !m_screen.Contains(at + half) || !IsFree(at, half)) continue;
      best = shift;
      lowestCost = cost;
    }
  }
  return best;
}

/// A widget slides to its place if the way is free. Otherwise it disappears, and fades in at the new place.
void IndicatorSpacing::Settle(Placement& placement, Vec2 size, float leeway, float seconds) {
  constexpr float Quickness = 18;  // per second
  // Distance that a widget may move in one frame without fading in again. Widgets move further in long frames.
  const float longestStep = 60 * Max(1, 30 * seconds);
  const Vec2 half = size / 2;
  const std::optional<Vec2> found = FindShift(placement, half, leeway);
  if (!found) {
    placement.m_opacity = 0;
    return;
  }
  const float step = 1 - std::exp(-Quickness * seconds);
  const Vec2 slid = Lerp(placement.m_shift, *found, step);
  const Vec2 shift = IsFree(placement.m_wanted + slid, half) ? slid : *found, at = placement.m_wanted + shift;
  // While the player turns, either the widget moves with its target, or an obstacle holds it. Only a jump changes both
  // its position and its shift.
  const bool jumps = Min(Distance(shift, placement.m_shift), Distance(at, placement.m_at)) > longestStep;
  placement.m_opacity = jumps ? 0 : Lerp(placement.m_opacity, 1, step);
  placement.m_shift = shift;
  placement.m_at = at;
  m_taken.push_back({at - half, at + half});
}

}  // namespace Zanter
