#pragma once
#include "engine/math/Bounds.h"

#include <memory>
#include <optional>
#include <span>
#include <vector>

class dtNavMesh;
class dtNavMeshQuery;

namespace Engine {

struct CharacterCapsule;
class CollisionWorld;
struct Solid;

/// The walkable ground of a collision world, and the shortest paths on it. It is computed once, from the obstacles at
/// that time: the ground on which a character controller's capsule can walk, considering its maximum slope and step
/// height, and at least its radius away from walls and edges. Not thread-safe.
class NavigationMesh {
public:
  NavigationMesh(const CollisionWorld& world, const Bounds& area, const CharacterCapsule& walker);
  /// Builds the mesh from a snapshot of the obstacles, which ObstaclesOf returns. This takes long and can run on any
  /// thread.
  NavigationMesh(std::span<const Solid> obstacles, const Bounds& area, const CharacterCapsule& walker);
  static std::vector<Solid> ObstaclesOf(const CollisionWorld& world, const Bounds& area,
                                        const CharacterCapsule& walker);
  ~NavigationMesh();

  const Bounds& Area() const { return m_area; }

  /// Returns the nearest walkable point within this distance. Nullopt if there is none.
  std::optional<Vec3> Nearest(Vec3 point, float distance) const;

  /// Sets `corners` to those of the shortest path, including both ends. Returns false, with no corners, if there is no
  /// path. Both ends can be up to 2 m away from the mesh. Allocates no memory if the list has enough capacity.
  bool FindPath(Vec3 from, Vec3 to, std::vector<Vec3>& corners) const;
  /// Returns the length of the shortest path. Nullopt if there is none.
  std::optional<float> GetPathLength(Vec3 from, Vec3 to) const;

private:
  const Bounds m_area;
  // Null if there is no walkable ground
  std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> m_mesh;
  std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> m_query;
};

}  // namespace Engine
