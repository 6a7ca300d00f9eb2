#pragma once
#include "engine/math/Bounds.h"
#include "engine/math/Pose.h"
#include "engine/physics/Shape.h"

#include <array>

namespace Engine {

/// A convex part of a collider in world space: a box or triangle (the core), enlarged by a radius. A capsule is a box
/// that only has a height, with a radius. A sphere is a box of size 0, with a radius. So boxes, spheres and capsules
/// share the same algorithms.
struct Solid {
  enum Kind : uint8_t { Upright, Oriented, Triangle };
  Kind m_kind = Upright;  // Upright: the solid's y axis is vertical, which allows faster algorithms
  Vec3 m_centre;
  /// For a triangle: its vertices, relative to the centre.
  std::array<Vec3, 3> m_axes = {Vec3::Right, Vec3::Up, Vec3::Forward};
  Vec3 m_halfExtents;
  float m_radius = 0;

  Solid() = default;
  Solid(const Shape& shape, Vec3 position, Quat rotation);
  explicit Solid(const std::array<Vec3, 3>& vertices);

  Bounds GetBounds() const;
  /// These convert a vector from world space to the solid's axes, and back.
  Vec3 ToLocal(Vec3 v) const { return {Dot(m_axes[0], v), Dot(m_axes[1], v), Dot(m_axes[2], v)}; }
  Vec3 ToWorld(Vec3 v) const { return m_axes[0] * v.x + m_axes[1] * v.y + m_axes[2] * v.z; }
  /// Returns the furthest point in a direction. If it is an edge or a face, returns its centre.
  Vec3 SupportPoint(Vec3 direction) const;
  /// Returns the y component of the ground's normal for a character that touches the solid on this side. At an edge,
  /// the flattest adjacent face counts, so that a character on the edge of a box stands on its top.
  float GroundNormalY(Vec3 normal) const;
};

}  // namespace Engine
