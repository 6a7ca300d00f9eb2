#pragma once
#include "engine/math/Ray.h"

namespace Tessaryn::Utilities::Math {
using Engine::Ray, Engine::Vec3;

/// A circle in space. Its normal may have any length.
struct Circle {
  Vec3 Center;
  float Radius = 0;
  Vec3 Normal = Vec3::Up;
};

class VectorUtility {
public:
  /// Returns the point of the circle that is nearest, or the centre if all points are equally near.
  static Vec3 FindClosestPointOnCircle(Vec3 point, const Circle& circle) {
    return circle.Center + ProjectOnPlane(point - circle.Center, circle.Normal).Normalized() * circle.Radius;
  }
  /// Returns the point of the infinite line that is nearest. It may be behind the ray's origin.
  static Vec3 FindClosestPointOnRay(Vec3 point, const Ray& ray) {
    return ray.m_origin + Project(point - ray.m_origin, ray.m_direction);
  }
};

}  // namespace Tessaryn::Utilities::Math
