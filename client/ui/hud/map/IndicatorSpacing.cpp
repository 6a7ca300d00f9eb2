#include "client/ui/hud/map/IndicatorSpacing.h"

#include "engine/canvas/core/RectTransform.h"
#include "engine/object/Node.h"

#include <algorithm>

namespace Zanter {
namespace {

Rect AreaAt(Vec2 position, Vec2 size) { return {position - Vec2{size.x / 2, 0}, position + Vec2{size.x / 2, size.y}}; }

/// Returns the horizontal distance between an area and a widget, or 0 if one is above the other.
float GapBetween(const Rect& area, Vec2 position, Vec2 size) {
  return Max(Abs(area.Centre().x - position.x) - (area.Size().x + size.x) / 2, 0);
}

}  // namespace

Vec2 IndicatorBorder::At(Vec2 direction) const {
  const Vec2 toCorner{direction.x / m_cutCorner.x, -direction.y / m_cutCorner.y};
  const float scale =
      Max(Max(Abs(direction.x) / m_halfSize.x, Abs(direction.y) / m_halfSize.y),
          (toCorner.x + toCorner.y) / (m_halfSize.x / m_cutCorner.x + m_halfSize.y / m_cutCorner.y - 1));
  return scale > 0 ? direction / scale : Vec2{0, -m_halfSize.y};
}

void IndicatorSpacing::Placement::SlideTo(Vec2 position, Vec2 anchor, float seconds) {
  constexpr float Speed = 14;          // units per second for each unit of the remaining distance
  constexpr float LongestSlide = 300;  // a longer one could lead through the middle of the screen
  Vec2 from = Current(anchor);
  if (std::exchange(m_hasJumped, false) && Distance(from, position) > LongestSlide) from = position;
  m_position = Lerp(from, position, 1 - std::exp(-Speed * seconds));
  m_offset = m_position - anchor;
}

void IndicatorSpacing::BeginCards(const RectTransform& layer) {
  // A tag may cover the texts around a card's letter, so its area shrinks by their size. The area is then empty: Stack
  // still raises cards above it, but IsFree ignores it. A card with no room above the tag passes behind it.
  constexpr Vec2 TextsOfCard{26, 34};
  for (Rect& tag : m_stacked) tag = {tag.m_min + TextsOfCard, tag.m_max - TextsOfCard};
  for (const IndicatorObstacle* obstacle : IndicatorObstacle::s_shown) {
    const RectTransform* transform = RectTransform::Of(obstacle->GetNode());
    const Rect pixels = transform ? transform->ScreenRect() : Rect();
    const auto from = layer.FromScreen(pixels.m_min), to = layer.FromScreen(pixels.m_max);
    if (from && to && !pixels.IsEmpty()) m_occupied.push_back({*from, *to});
  }
}

bool IndicatorSpacing::IsFree(const Rect& area) const {
  const auto isApart = [&](const Rect& other) { return Intersection(area, other).IsEmpty(); };
  return std::ranges::all_of(m_occupied, isApart) && std::ranges::all_of(m_stacked, isApart);
}

/// Positions near the current one are preferred, because the widget would move back and forth otherwise. Returns the
/// anchor if no candidate is free.
Vec2 IndicatorSpacing::NearestFreeCandidate(Vec2 anchor, Vec2 current, Vec2 size) const {
  Vec2 best = anchor;
  float lowestCost = 1e9f;
  for (const Vec2 position : m_candidates) {
    const float cost = Distance(position, anchor) + Distance(position, current);
    if (cost >= lowestCost || !IsFree(AreaAt(position, size))) continue;
    best = position;
    lowestCost = cost;
  }
  return best;
}

/// Returns the anchor if it is free. Otherwise, tries positions at the four sides of each occupied area.
Vec2 IndicatorSpacing::FindPositionBeside(Vec2 anchor, Vec2 current, Vec2 size, const Rect& positions) {
  constexpr float Gap = 2;
  if (IsFree(AreaAt(anchor, size))) return anchor;
  m_candidates.clear();
  for (const auto* areas : {&m_occupied, &m_stacked}) {
    for (const Rect& other : *areas) {
      const Vec2 low = other.m_min - Vec2{size.x / 2 + Gap, size.y + Gap};
      const Vec2 high = other.m_max + Vec2{size.x / 2 + Gap, Gap};
      for (const Vec2 at : {Vec2{low.x, anchor.y}, {high.x, anchor.y}, {anchor.x, low.y}, {anchor.x, high.y}}) {
        if (positions.Contains(at)) m_candidates.push_back(at);
      }
    }
  }
  return NearestFreeCandidate(anchor, current, size);
}

/// Returns the anchor if it is free. Otherwise, tries the part of the border around it, in steps of one degree.
Vec2 IndicatorSpacing::FindPositionAlong(const IndicatorBorder& border, Vec2 anchor, Vec2 current, Vec2 size) {
  if (IsFree(AreaAt(anchor, size))) return anchor;
  m_candidates.clear();
  const Vec2 middle{0, size.y / 2};
  const int direction = RoundToInt(SignedAngle(Vec2::Right, anchor + middle));
  for (int degrees = direction - 90; degrees <= direction + 90; ++degrees) {
    const float angle = float(degrees) / DegreesPerRadian;
    m_candidates.push_back(border.At({Cos(angle), Sin(angle)}) - middle);
  }
  return NearestFreeCandidate(anchor, current, size);
}

/// Returns the lowest position above the widgets that are stacked already. A widget begins to rise before it touches
/// them, so that widgets that pass each other don't jump.
Vec2 IndicatorSpacing::Stack(Vec2 anchor, Vec2 size) const {
  for (const Rect& other : m_stacked) {
    if (anchor.y + size.y <= other.m_min.y) continue;  // below it, there is room
    anchor.y = Max(anchor.y, other.m_max.y - GapBetween(other, anchor, size));
  }
  return anchor;
}

/// Panels in the upper half of the screen push the widget down, the others up. As in Stack, a panel already pushes the
/// widget before they touch, so that it doesn't jump. But it begins at half the distance, because there may be name
/// tags where it pushes the widget.
Vec2 IndicatorSpacing::KeepBetweenPanels(Vec2 anchor, Vec2 size) const {
  constexpr float Margin = 8, Steepness = 2;
  float lowest = -1e9f, highest = 1e9f;
  for (const Rect& other : m_occupied) {
    const float gap = GapBetween(other, anchor, size) * Steepness - Margin;
    if (other.Centre().y < 0)
      lowest = Max(lowest, other.m_max.y - gap);
    else
      highest = Min(highest, other.m_min.y - size.y + gap);
  }
  return {anchor.x, Max(lowest, Min(highest, anchor.y))};
}

void IndicatorSpacing::Place(Placement& placement, Vec2 size, float seconds) {
  const Vec2 anchor = placement.m_anchor;
  placement.SlideTo(anchor, anchor, seconds);
  m_occupied.push_back(AreaAt(anchor, size));
}

void IndicatorSpacing::PlaceTag(Placement& placement, Vec2 size, float seconds) {
  const Vec2 anchor = placement.m_anchor, stacked = Stack(KeepBetweenPanels(anchor, size), size);
  const Vec2 position = FindPositionBeside(stacked, placement.Current(anchor), size, Rect::Everywhere);
  placement.SlideTo(position, anchor, seconds);
  m_stacked.push_back(AreaAt(stacked, size));
}

void IndicatorSpacing::PlaceCard(Placement& placement, Vec2 size, const Rect& bounds, float seconds) {
  const Rect positions{bounds.m_min + Vec2{size.x / 2, 0}, bounds.m_max - Vec2{size.x / 2, size.y}};
  const Vec2 anchor = positions.Nearest(placement.m_anchor), current = placement.Current(anchor);
  const Vec2 lowest = KeepBetweenPanels(anchor, size), stacked = Stack(lowest, size);
  const bool hasRoom = stacked.y <= KeepBetweenPanels(stacked, size).y && IsFree(AreaAt(stacked, size));
  const Vec2 position = hasRoom ? stacked : FindPositionBeside(lowest, current, size, positions);
  placement.SlideTo(position, anchor, seconds);
  m_stacked.push_back(AreaAt(position, size));
}

void IndicatorSpacing::PlaceCardAtBorder(Placement& placement, Vec2 size, const IndicatorBorder& border,
                                         float seconds) {
  const Vec2 anchor = placement.m_anchor - Vec2{0, size.y / 2}, current = placement.Current(anchor);
  const Vec2 position = FindPositionAlong(border, anchor, current, size);
  placement.SlideTo(position, anchor, seconds);
  m_occupied.push_back(AreaAt(position, size));
}

}  // namespace Zanter
