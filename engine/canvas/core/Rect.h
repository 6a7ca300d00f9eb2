#pragma once
#include "engine/math/Vec2.h"

namespace Engine {

/// An axis-aligned rectangle in a plane whose y axis points up.
struct Rect {
  Vec2 m_min, m_max;

  static const Rect Everywhere;

  constexpr Vec2 Size() const { return m_max - m_min; }
  constexpr Vec2 Centre() const { return (m_min + m_max) / 2; }
  /// Returns the point at a fraction of the size: (0, 0) is the lower left corner, (1, 1) the upper right one.
  constexpr Vec2 At(Vec2 fraction) const { return m_min + Scale(Size(), fraction); }
  constexpr bool IsEmpty() const { return !(m_min.x < m_max.x && m_min.y < m_max.y); }
  /// The upper and right edges are excluded, so adjacent rectangles share no point.
  constexpr bool Contains(Vec2 p) const { return p.x >= m_min.x && p.y >= m_min.y && p.x < m_max.x && p.y < m_max.y; }
  constexpr bool Contains(const Rect& a) const {
    return a.m_min.x >= m_min.x && a.m_min.y >= m_min.y && a.m_max.x <= m_max.x && a.m_max.y <= m_max.y;
  }
  constexpr Rect Moved(Vec2 by) const { return {m_min + by, m_max + by}; }
  /// Returns the point of the rectangle nearest to `p`, at least 1 unit away from the upper and right edges.
  constexpr Vec2 Nearest(Vec2 p) const { return Max(m_min, Min(m_max - Vec2{1, 1}, p)); }
};

inline constexpr Rect Rect::Everywhere{{-1e9f, -1e9f}, {1e9f, 1e9f}};

/// Empty if the rectangles don't overlap.
constexpr Rect Intersection(const Rect& a, const Rect& b) { return {Max(a.m_min, b.m_min), Min(a.m_max, b.m_max)}; }

}  // namespace Engine
