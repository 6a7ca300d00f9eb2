#pragma once
#include "engine/math/Ray.h"

namespace Engine {

/// All points p with Dot(m_normal, p) + m_offset = 0. The normal has a length of 1 and points to the positive side.
struct Plane {
  Vec3 m_normal = Vec3::Up;
  float m_offset = 0;

  static Plane Through(Vec3 point, Vec3 normal) {
    const Vec3 unit = normal.Normalized();
    return {unit, -Dot(unit, point)};
  }

  /// Returns the signed distance, which is positive on the side to which the normal points.
  constexpr float Distance(Vec3 p) const { return Dot(m_normal, p) + m_offset; }
  constexpr Vec3 Nearest(Vec3 p) const { return p - m_normal * Distance(p); }

  /// Returns whether the ray hits the plane, and sets the distance to the hit.
  constexpr bool Raycast(const Ray& ray, float& distance) const {
    const float approach = -Dot(m_normal, ray.m_direction);
    if (NearlyEqual(approach, 0)) return false;
    distance = Distance(ray.m_origin) / approach;
    return distance >= 0;
  }
};

}  // namespace Engine
