#include "client/ui/hud/map/IndicatorSpacing.h"

#include "engine/canvas/core/RectTransform.h"
#include "engine/object/Node.h"

#include <algorithm>

namespace Zanter {

void IndicatorSpacing::Begin(const RectTransform& layer) {
  m_screen = layer.LocalRect();
  m_taken.clear();
  for (const IndicatorObstacle* obstacle : IndicatorObstacle::s_shown) {
    const RectTransform* transform = RectTransform::Of(obstacle->GetNode());
    const Rect pixels = transform ? transform->ScreenRect() : Rect();
    const auto from = layer.FromScreen(pixels.m_min), to = layer.FromScreen(pixels.m_max);
    if (from && to && !pixels.IsEmpty()) m_taken.push_back({*from, *to});
  }
}

bool IndicatorSpacing::IsFree(Vec2 at, Vec2 half) const {
  const Vec2 from = at - half, to = at + half;
  return std::ranges::none_of(m_taken, [&](const Rect& taken) {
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
  for (const Rect& taken : m_taken) {
    const Vec2 low = taken.m_min - half - Vec2{Gap, Gap}, high = taken.m_max + half + Vec2{Gap, Gap};
    for (const Vec2 at : {Vec2{low.x, wanted.y}, {high.x, wanted.y}, {wanted.x, low.y}, {wanted.x, high.y}}) {
      const Vec2 shift = at - wanted;
      const float cost = shift.Length() + Distance(shift, placement.m_shift);
      if (shift.Length() > leeway || cost >= lowestCost) continue;
      if (!m_screen.Contains(at - half) || !m_screen.Contains(at + half) || !IsFree(at, half)) continue;
      best = shift;
      lowestCost = cost;
    }
  }
  return best;
}

/// The widget slides to its position. On the way, it passes below panels.
void IndicatorSpacing::Settle(Placement& placement, Vec2 size, float leeway, float seconds) {
  constexpr float Quickness = 18;  // per second
  const Vec2 half = size / 2;
  const std::optional<Vec2> shift = FindShift(placement, half, leeway);
  const float step = 1 - std::exp(-Quickness * seconds);
  placement.m_shift = Lerp(placement.m_shift, shift.value_or(placement.m_shift), step);
  placement.m_opacity = Lerp(placement.m_opacity, shift ? 1.f : 0.f, step);
  if (shift) m_taken.push_back({placement.m_wanted + *shift - half, placement.m_wanted + *shift + half});
}

}  // namespace Zanter
