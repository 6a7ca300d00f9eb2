#include "client/ui/hud/map/IndicatorSpacing.h"

#include "engine/canvas/core/RectTransform.h"
#include "engine/object/Node.h"

#include <algorithm>

namespace Zanter {

void IndicatorSpacing::AddPanels(const RectTransform& layer) {
  const Rect screen = layer.LocalRect();  // the areas above and below it aren't free either
  m_occupied.push_back({{screen.m_min.x, screen.m_max.y}, screen.m_max + screen.Size()});
  m_occupied.push_back({screen.m_min - screen.Size(), {screen.m_max.x, screen.m_min.y}});
  for (const IndicatorObstacle* obstacle : IndicatorObstacle::s_shown) {
    const RectTransform* transform = RectTransform::Of(obstacle->GetNode());
    const Rect pixels = transform ? transform->ScreenRect() : Rect();
    const auto from = layer.FromScreen(pixels.m_min), to = layer.FromScreen(pixels.m_max);
    if (from && to && !pixels.IsEmpty()) m_occupied.push_back({*from, *to});
  }
}

void IndicatorSpacing::Place(const Rect& area, float& shift, float seconds) {
  constexpr float Speed = 20;  // units per second for each unit of the remaining distance
  const float free = FindShift(area, shift);
  m_occupied.push_back(area.Moved({0, free}));
  shift = Lerp(shift, free, 1 - std::exp(-Speed * seconds));
}

/// Tries the positions directly above and below each occupied area. Those near the current position are preferred,
/// because the widget would move back and forth otherwise. Returns 0 if no position is free.
float IndicatorSpacing::FindShift(const Rect& area, float current) const {
  constexpr float Gap = 2;
  if (IsFree(area)) return 0;
  float best = 0, lowestCost = 1e9f;
  for (const Rect& other : m_occupied) {
    for (const float shift : {other.m_max.y - area.m_min.y + Gap, other.m_min.y - area.m_max.y - Gap}) {
      const float cost = Abs(shift) + Abs(shift - current);
      if (cost >= lowestCost || !IsFree(area.Moved({0, shift}))) continue;
      best = shift;
      lowestCost = cost;
    }
  }
  return best;
}

bool IndicatorSpacing::IsFree(const Rect& area) const {
  return std::ranges::all_of(m_occupied, [&](const Rect& other) { return Intersection(area, other).IsEmpty(); });
}

}  // namespace Zanter
