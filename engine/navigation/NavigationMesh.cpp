#include "engine/navigation/NavigationMesh.h"

#include "engine/navigation/NavigationBaker.h"
#include "engine/physics/Mover.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshQuery.h>

#include <array>

namespace Engine {
namespace {

constexpr int MaxSearched = 2048, MaxPolygons = 256;
constexpr float MaxDistanceToMesh = 2;  // maximum distance in metres between the mesh and the ends of a path

const dtQueryFilter Everywhere;

struct MeshPoint {
  dtPolyRef m_polygon = 0;  // 0: not found
  Vec3 m_point;
};

MeshPoint FindNearest(const dtNavMeshQuery& query, Vec3 point, float distance) {
  const Vec3 extents = Vec3::One * distance;
  MeshPoint nearest;
  query.findNearestPoly(&point.x, &extents.x, &Everywhere, &nearest.m_polygon, &nearest.m_point.x);
  if (nearest.m_polygon && Distance(nearest.m_point, point) > distance) return {};
  return nearest;
}

}  // namespace

NavigationMesh::NavigationMesh(const CollisionWorld& world, const Bounds& area, const CharacterCapsule& walker)
    : NavigationMesh(ObstaclesOf(world, area, walker), area, walker) {}

std::vector<Solid> NavigationMesh::ObstaclesOf(const CollisionWorld& world, const Bounds& area,
                                               const CharacterCapsule& walker) {
  const std::span<const CollisionWorld::Obstacle> obstacles = world.ObstaclesIn(area, walker.m_blockedBy);
  std::vector<Solid> solids;
  solids.reserve(obstacles.size());
  for (const CollisionWorld::Obstacle& obstacle : obstacles) solids.push_back(obstacle.m_solid);
  return solids;
}

NavigationMesh::NavigationMesh(std::span<const Solid> obstacles, const Bounds& area, const CharacterCapsule& walker)
    : m_area(area), m_mesh(nullptr, dtFreeNavMesh), m_query(nullptr, dtFreeNavMeshQuery) {
  BakedNavigation baked = BakeNavigation(obstacles, area, walker);
  if (!baked.m_bytes) return;
  m_mesh.reset(dtAllocNavMesh());
  m_query.reset(dtAllocNavMeshQuery());
  m_mesh->init(baked.m_bytes.release(), baked.m_size, DT_TILE_FREE_DATA);
  m_query->init(m_mesh.get(), MaxSearched);
}

NavigationMesh::~NavigationMesh() = default;

std::optional<Vec3> NavigationMesh::Nearest(Vec3 point, float distance) const {
  const MeshPoint nearest = m_query ? FindNearest(*m_query, point, distance) : MeshPoint();
  return nearest.m_polygon ? std::optional(nearest.m_point) : std::nullopt;
}

bool NavigationMesh::FindPath(Vec3 from, Vec3 to, std::vector<Vec3>& corners) const {
  corners.clear();
  if (!m_query) return false;
  const MeshPoint start = FindNearest(*m_query, from, MaxDistanceToMesh),
                  end = FindNearest(*m_query, to, MaxDistanceToMesh);
  if (!start.m_polygon || !end.m_polygon) return false;

  std::array<dtPolyRef, MaxPolygons> polygons;
  int count = 0;
  m_query->findPath(start.m_polygon, end.m_polygon, &start.m_point.x, &end.m_point.x, &Everywhere, polygons.data(),
                    &count, MaxPolygons);
  if (count == 0 || polygons[size_t(count) - 1] != end.m_polygon) return false;  // the path only gets near the end

  static_assert(sizeof(Vec3) == 3 * sizeof(float));
  corners.resize(MaxPolygons);
  m_query->findStraightPath(&start.m_point.x, &end.m_point.x, polygons.data(), count, &corners[0].x, nullptr, nullptr,
                            &count, MaxPolygons);
  corners.resize(size_t(count));
  return true;
}

std::optional<float> NavigationMesh::GetPathLength(Vec3 from, Vec3 to) const {
  thread_local std::vector<Vec3> corners;  // reused by all calls on this thread
  if (!FindPath(from, to, corners)) return std::nullopt;
  float length = 0;
  for (size_t i = 1; i < corners.size(); ++i) length += Distance(corners[i - 1], corners[i]);
  return length;
}

}  // namespace Engine
