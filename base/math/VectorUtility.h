#pragma once
#include "engine/math/Ray.h"

namespace Tessaryn::Utilities::Math {
using Engine::Ray, Engine::Vec3;

/// A circle in space. Its normal needs no length of 1.
struct Circle {
  Vec3 Center;
  float Radius = 0;
  Vec3 Normal = Vec3::Up;
};

class VectorUtility {
public:
  /// The centre for points that are equally far from the whole circle.
  static Vec3 FindClosestPointOnCircle(Vec3 point, const Circle& circle) {
    return circle.Center + ProjectOnPlane(point - circle.Center, circle.Normal).Normalized() * circle.Radius;
  }
  /// May lie behind the ray's origin.
  static Vec3 FindClosestPointOnRay(Vec3 point, const Ray& ray) {
    return ray.m_origin + Project(point - ray.m_origin, ray.m_direction);
  }
};

}  // namespace Tessaryn::Utilities::Math
