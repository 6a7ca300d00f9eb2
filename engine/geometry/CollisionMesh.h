#pragma once
#include "engine/geometry/BoundsTree.h"

#include <array>

namespace Engine {

/// The triangles of a mesh collider, shared by all colliders with the same mesh.
class CollisionMesh {
public:
  /// Takes three indices for each triangle. A triangle with an invalid index keeps its number, but nothing collides
  /// with it.
  CollisionMesh(std::vector<Vec3> points, std::span<const uint32_t> indices);

  std::array<Vec3, 3> Triangle(uint32_t number) const {
    const auto& [a, b, c] = m_triangles[number];
    return {m_points[a], m_points[b], m_points[c]};
  }
  size_t Count() const { return m_triangles.size(); }
  const Bounds& GetBounds() const { return m_bounds; }
  const BoundsTree& Tree() const { return m_tree; }

private:
  std::vector<Vec3> m_points;
  std::vector<std::array<uint32_t, 3>> m_triangles;
  Bounds m_bounds = Bounds::Empty;
  BoundsTree m_tree;
};

}  // namespace Engine
