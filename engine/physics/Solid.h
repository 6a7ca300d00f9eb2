#pragma once
#include "engine/math/Bounds.h"
#include "engine/math/Pose.h"
#include "engine/physics/Shape.h"

#include <array>

namespace Engine {

/// A convex part of a collider as it stands in the world: a core, and a radius around it. A capsule is a box that has
/// only height, with a radius; a sphere is one without any size. So three shapes take one path, and a triangle another.
struct Solid {
  enum Kind : uint8_t { Upright, Turned, Triangle };
  Kind m_kind = Upright;  // upright: its own y is the world's, which makes everything quick
  Vec3 m_centre;
  std::array<Vec3, 3> m_axes = {Vec3::Right, Vec3::Up, Vec3::Forward};  // of a triangle: its corners, from the centre
  Vec3 m_half;
  float m_radius = 0;

  Solid() = default;
  Solid(const Shape& shape, Vec3 position, Quat rotation);
  explicit Solid(const std::array<Vec3, 3>& corners);

  Bounds GetBounds() const;
  /// From the world into the solid's own directions, and back.
  Vec3 In(Vec3 v) const { return {Dot(m_axes[0], v), Dot(m_axes[1], v), Dot(m_axes[2], v)}; }
  Vec3 Out(Vec3 v) const { return m_axes[0] * v.x + m_axes[1] * v.y + m_axes[2] * v.z; }
  /// The outermost point in a direction; of an edge or a face that lies across, its middle.
  Vec3 Outermost(Vec3 direction) const;
  /// How far up the ground looks that one stands on when touching the solid from this side: the flattest face that
  /// belongs to the place counts, so that whoever stands on the rim of a box stands on its top.
  float Upness(Vec3 normal) const;
};

}  // namespace Engine
