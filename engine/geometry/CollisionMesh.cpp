#include "engine/geometry/CollisionMesh.h"

#include <algorithm>

namespace Engine {

CollisionMesh::CollisionMesh(std::vector<Vec3> points, std::span<const uint32_t> indices)
    : m_points(std::move(points)) {
  std::vector<Bounds> boxes;
  for (size_t i = 0; i + 3 <= indices.size(); i += 3) {
    auto& triangle = m_triangles.emplace_back();
    auto& box = boxes.emplace_back(Bounds::Empty);
    const bool valid = std::max({indices[i], indices[i + 1], indices[i + 2]}) < m_points.size();
    if (!valid) continue;
    triangle = {indices[i], indices[i + 1], indices[i + 2]};
    for (uint32_t point : triangle) box.Add(m_points[point]);
    m_bounds.Add(box);
  }
  m_tree.Build(boxes);
}

}  // namespace Engine
