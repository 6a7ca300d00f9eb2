#pragma once
#include "engine/math/Vec3.h"

namespace Engine {

/// An axis-aligned box.
struct Bounds {
  Vec3 m_min, m_max;

  /// An empty box that contains no point. Start with it to compute the bounds of several points.
  static const Bounds Empty;
  static constexpr Bounds Around(Vec3 centre, Vec3 size) { return {centre - size / 2, centre + size / 2}; }

  constexpr bool IsEmpty() const { return m_max.x < m_min.x || m_max.y < m_min.y || m_max.z < m_min.z; }
  constexpr Vec3 Centre() const { return m_min / 2 + m_max / 2; }
  constexpr Vec3 Size() const { return m_max - m_min; }
  /// Returns half of the size.
  constexpr Vec3 Extents() const { return Size() / 2; }

  constexpr void Add(Vec3 point) { *this = {Min(m_min, point), Max(m_max, point)}; }
  constexpr void Add(const Bounds& other) { *this = {Min(m_min, other.m_min), Max(m_max, other.m_max)}; }
  /// Moves every side outwards by this distance.
  constexpr Bounds Expanded(Vec3 by) const { return {m_min - by, m_max + by}; }
  constexpr Bounds Expanded(float by) const { return Expanded(Vec3{by, by, by}); }

  /// Points on a face count as inside.
  constexpr bool Contains(Vec3 p) const { return Intersects({p, p}); }
  constexpr bool Intersects(const Bounds& b) const {
    return m_min.x <= b.m_max.x && b.m_min.x <= m_max.x && m_min.y <= b.m_max.y && b.m_min.y <= m_max.y &&
           m_min.z <= b.m_max.z && b.m_min.z <= m_max.z;
  }
  /// Returns the point of the box that is nearest to `p`.
  constexpr Vec3 Nearest(Vec3 p) const { return Max(m_min, Min(p, m_max)); }
};

inline constexpr Bounds Bounds::Empty{{1e18f, 1e18f, 1e18f}, {-1e18f, -1e18f, -1e18f}};

}  // namespace Engine
