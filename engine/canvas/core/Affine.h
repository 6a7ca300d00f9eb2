#pragma once
#include "engine/canvas/core/Rect.h"
#include "engine/math/Pose.h"

namespace Engine {

/// A 2D affine transform: moves, rotates, scales and skews points of a plane.
struct Affine {
  Vec2 m_x{1, 0}, m_y{0, 1};  // images of the x and y axes
  Vec2 m_origin;

  /// Projects a 3D pose onto the xy plane, seen along z: an object rotated out of the plane becomes narrower.
  static Affine Of(const Pose& pose);

  constexpr Vec2 TransformDirection(Vec2 d) const { return m_x * d.x + m_y * d.y; }
  constexpr Vec2 TransformPoint(Vec2 p) const { return m_origin + TransformDirection(p); }
  constexpr float Determinant() const { return m_x.x * m_y.y - m_x.y * m_y.x; }
  /// Returns the point that this transform maps to `p`. A transform without area has no inverse: then returns (0, 0).
  constexpr Vec2 Inverse(Vec2 p) const {
    const float size = Determinant();
    const Vec2 d = p - m_origin;
    return size == 0 ? Vec2() : Vec2{d.x * m_y.y - d.y * m_y.x, d.y * m_x.x - d.x * m_x.y} / size;
  }
  constexpr bool IsUpright() const { return m_x.y == 0 && m_y.x == 0 && m_x.x > 0 && m_y.y > 0; }
  /// Returns the smallest axis-aligned rectangle that contains the transformed rectangle.
  Rect Bounds(const Rect& rect) const;
};

constexpr Affine operator*(const Affine& outer, const Affine& inner) {
  return {outer.TransformDirection(inner.m_x), outer.TransformDirection(inner.m_y),
          outer.TransformPoint(inner.m_origin)};
}

inline Affine Affine::Of(const Pose& pose) {
  const Vec3 at = pose.m_position, size = pose.m_scale;
  const Quat rotation = pose.m_rotation;
  if (rotation.x == 0 && rotation.y == 0 && rotation.z == 0) return {{size.x, 0}, {0, size.y}, {at.x, at.y}};
  const Vec3 x = rotation * Vec3{size.x, 0, 0}, y = rotation * Vec3{0, size.y, 0};
  return {{x.x, x.y}, {y.x, y.y}, {at.x, at.y}};
}

inline Rect Affine::Bounds(const Rect& rect) const {
  const Vec2 a = TransformPoint(rect.m_min), b = TransformPoint(rect.m_max);
  const Vec2 c = TransformPoint({rect.m_min.x, rect.m_max.y}), d = TransformPoint({rect.m_max.x, rect.m_min.y});
  return {Min(Min(a, b), Min(c, d)), Max(Max(a, b), Max(c, d))};
}

}  // namespace Engine
