#pragma once
#include "engine/math/Vec3.h"

#include <memory>

namespace Engine {

class CollisionMesh;

/// The shape of a collider, relative to its centre.
struct Shape {
  enum Kind : uint8_t { Box, Sphere, Capsule, Mesh };
  Kind m_kind = Box;
  Vec3 m_halfExtents = Vec3::One / 2;           // for a box: half of its size
  float m_radius = 0.5f;                        // for a sphere or capsule
  float m_height = 2;                           // for a capsule: total length along its y axis
  std::shared_ptr<const CollisionMesh> m_mesh;  // for a mesh; shared by all colliders with the same mesh
  Vec3 m_scale = Vec3::One;                     // for a mesh

  static Shape OfBox(Vec3 size) { return {.m_halfExtents = Abs(size) / 2}; }
  static Shape OfSphere(float radius) { return {.m_kind = Sphere, .m_radius = Abs(radius)}; }
  static Shape OfCapsule(float radius, float height) {
    return {.m_kind = Capsule, .m_radius = Abs(radius), .m_height = Abs(height)};
  }
  static Shape OfMesh(std::shared_ptr<const CollisionMesh> mesh, Vec3 scale = Vec3::One) {
    return {.m_kind = Mesh, .m_mesh = std::move(mesh), .m_scale = scale};
  }
};

}  // namespace Engine
