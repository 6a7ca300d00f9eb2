#pragma once
#include "engine/math/Bounds.h"

#include <memory>
#include <optional>
#include <span>
#include <vector>

class dtNavMesh;
class dtNavMeshQuery;

namespace Engine {

struct Capsule;
class CollisionWorld;
struct Solid;

/// Where somebody can walk, and the shortest ways there. It is made once, from what stands in a collision world at that
/// moment: the ground that the capsule of a character controller gets to, with its steps and slopes, as far from walls
/// and edges as it is thick. Not for two threads at once.
class NavigationMesh {
public:
  NavigationMesh(const CollisionWorld& world, const Bounds& area, const Capsule& walker);
  /// From a copy of what stands there, as ObstaclesOf gives it. This takes long, and any thread may do it.
  NavigationMesh(std::span<const Solid> obstacles, const Bounds& area, const Capsule& walker);
  static std::vector<Solid> ObstaclesOf(const CollisionWorld& world, const Bounds& area, const Capsule& walker);
  ~NavigationMesh();

  const Bounds& Area() const { return m_area; }

  /// The nearest place to stand, if there is one so close.
  std::optional<Vec3> Nearest(Vec3 point, float distance) const;

  /// Fills in the corners of the shortest way, the ends included. False, and no corners, when there is none. Both ends
  /// may lie a little beside the mesh. Once the list is long enough, this allocates nothing.
  bool FindPath(Vec3 from, Vec3 to, std::vector<Vec3>& corners) const;
  /// Along that way; none when there is none.
  std::optional<float> GetPathLength(Vec3 from, Vec3 to) const;

private:
  const Bounds m_area;
  // None when there is nowhere to stand
  std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> m_mesh;
  std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> m_query;
};

}  // namespace Engine
