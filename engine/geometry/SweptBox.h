#pragma once
#include "engine/math/Bounds.h"

namespace Engine {

/// The volume that a box covers while it moves in a straight line. All searches for colliders use it: a ray is a swept
/// box of size 0, and a region one that doesn't move. `half` is always half of a box's size.
class SweptBox {
public:
  SweptBox(Vec3 from, Vec3 movement, Vec3 half = {})
      : m_centre(from + movement / 2),
        m_halfMovement(movement / 2),
        m_half(half + (Abs(from) + Abs(movement) + half) * 1e-6f) {}
  explicit SweptBox(const Bounds& region) : SweptBox(region.Centre(), {}, region.Extents()) {}

  /// Converts the swept box to another coordinate system. `rotate` converts directions and `transform` converts points.
  /// The result is axis-aligned there, so it becomes larger if the axes are rotated.
  template <class Rotate, class Transform> SweptBox Mapped(Rotate rotate, Transform transform) const {
    const Vec3 x = rotate(Vec3{m_half.x, 0, 0}), y = rotate(Vec3{0, m_half.y, 0}), z = rotate(Vec3{0, 0, m_half.z});
    SweptBox swept = *this;
    swept.m_centre = transform(m_centre);
    swept.m_halfMovement = rotate(m_halfMovement);
    swept.m_half = Abs(x) + Abs(y) + Abs(z);
    return swept;
  }

  bool Touches(Vec3 centre, Vec3 half) const {
    const Vec3 d = m_centre - centre, r = Abs(m_halfMovement), h = half + m_half;
    if (Abs(d.x) > h.x + r.x || Abs(d.y) > h.y + r.y || Abs(d.z) > h.z + r.z) return false;
    const Vec3 across = Abs(Cross(d, m_halfMovement));  // 0 for a region
    return across.x <= h.y * r.z + h.z * r.y && across.y <= h.z * r.x + h.x * r.z && across.z <= h.x * r.y + h.y * r.x;
  }

private:
  Vec3 m_centre, m_halfMovement, m_half;
};

}  // namespace Engine
