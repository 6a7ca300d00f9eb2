#include "engine/navigation/NavigationBaker.h"

#include "engine/physics/Mover.h"

#include <recastnavigation/DetourAlloc.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <new>

// RecastAlloc.h can't be included, as it doesn't find the other files of its folder. These are its declarations.
enum rcAllocHint { RC_ALLOC_PERM, RC_ALLOC_TEMP };
void rcAllocSetCustom(void* (*allocate)(size_t size, rcAllocHint), void (*free)(void* memory));

namespace Engine {
namespace {

constexpr float CellSize = 0.2f, CellHeight = 0.1f;  // in metres
constexpr int MaxVertices = 6;                       // maximum number of vertices of a polygon

/// Makes Recast throw std::bad_alloc if there is no memory. By default, some of its functions crash then. The memory is
/// cleared, because its destructors also free what wasn't set before an exception.
void ThrowWithoutMemory() {
  static const bool once [[maybe_unused]] = [] {
    rcAllocSetCustom([](size_t size, rcAllocHint) { return std::memset(::operator new(size), 0, size); },
                     [](void* memory) { ::operator delete(memory); });
    return true;
  }();
}

template <auto Free> struct Freer {
  void operator()(auto* object) const { Free(object); }
};
template <class T, auto Free> using Held = std::unique_ptr<T, Freer<Free>>;

/// Calls `add(a, b, c)` for triangles that enclose a convex solid. Their vertices are the solid's furthest points in
/// directions all around. For a box, these are its own corners.
template <class F> void EachTriangle(const Solid& solid, F add) {
  constexpr int sides = 8, rings = 5;
  const auto point = [&](int ring, int side) {
    const float up = (float(ring) / rings - 0.5f) * Pi, around = (float(side) + 0.5f) / sides * 2 * Pi;
    return solid.SupportPoint(
        solid.ToWorld({std::cos(up) * std::cos(around), std::sin(up), std::cos(up) * std::sin(around)}));
  };
  for (int ring = 0; ring < rings; ++ring) {
    for (int side = 0; side < sides; ++side) {
      const Vec3 a = point(ring, side), b = point(ring, side + 1);
      const Vec3 c = point(ring + 1, side), d = point(ring + 1, side + 1);
      add(a, b, c);
      add(b, c, d);
    }
  }
}

/// Divides the area into vertical columns and marks which parts of them are solid. The Recast library then finds the
/// ground in them.
class Baker {
public:
  Baker(const Bounds& area, const CharacterCapsule& walker)
      : m_area(area),
        m_minNormalY(std::cos(walker.m_maxSlope / DegreesPerRadian)),
        m_height(int(std::ceil(walker.m_height / CellHeight))),
        m_climb(int(walker.m_stepHeight / CellHeight)),
        m_radius(int(std::ceil(walker.m_radius / CellSize))),
        m_columns(MakeColumns(0, 0, int(area.Size().x / CellSize) + 1, int(area.Size().z / CellSize) + 1)) {}

  void Add(const Solid& solid) {
    if (solid.m_kind != Solid::Triangle) return Fill(solid);
    const auto& [a, b, c] = solid.m_axes;
    AddTriangle(*m_columns, solid.m_centre + a, solid.m_centre + b, solid.m_centre + c, Vec3::Up);
  }
  BakedNavigation Bake();

private:
  BakedNavigation Pack(const rcPolyMesh& mesh, const rcPolyMeshDetail& heights) const;

  using Columns = Held<rcHeightfield, rcFreeHeightField>;

  /// Creates the columns for a part of the area, in cells.
  Columns MakeColumns(int x, int z, int width, int depth) {
    const Vec3 corner = m_area.m_min + Vec3{float(x), 0, float(z)} * CellSize;
    const Vec3 end = corner + Vec3{float(width) * CellSize, m_area.Size().y, float(depth) * CellSize};
    Columns columns(rcAllocHeightfield());
    rcCreateHeightfield(&m_context, *columns, width, depth, &corner.x, &end.x, CellSize, CellHeight);
    return columns;
  }

  /// `outside` is a direction pointing away from the solid, to distinguish floors from ceilings.
  void AddTriangle(rcHeightfield& columns, Vec3 a, Vec3 b, Vec3 c, Vec3 outside) {
    const Vec3 across = Cross(b - a, c - a), normal = across.Normalized() * Sign(Dot(across, outside));
    if (normal == Vec3()) return;
    const uint8_t kind = normal.y >= m_minNormalY ? RC_WALKABLE_AREA : RC_NULL_AREA;
    rcRasterizeTriangle(&m_context, &a.x, &b.x, &c.x, kind, columns, m_climb);
  }

  /// Fills the space between the surfaces of a solid. Recast only adds surfaces, so it would find ground inside walls.
  void Fill(const Solid& solid) {
    const Bounds bounds = solid.GetBounds();
    const Vec3 from = (bounds.m_min - m_area.m_min) / CellSize, to = (bounds.m_max - m_area.m_min) / CellSize;
    const int x = std::max(int(from.x), 0), z = std::max(int(from.z), 0);
    const int width = std::min(int(to.x) + 1, m_columns->width) - x;
    const int depth = std::min(int(to.z) + 1, m_columns->height) - z;
    if (width <= 0 || depth <= 0) return;

    const Columns own = MakeColumns(x, z, width, depth);
    EachTriangle(solid, [&](Vec3 a, Vec3 b, Vec3 c) { AddTriangle(*own, a, b, c, a + b + c - solid.m_centre * 3); });
    for (int i = 0; i < width * depth; ++i) {
      const rcSpan* lowest = own->spans[i];
      if (!lowest) continue;
      const rcSpan* highest = lowest;
      while (highest->next) highest = highest->next;
      rcAddSpan(&m_context, *m_columns, x + i % width, z + i / width, uint16_t(lowest->smin), uint16_t(highest->smax),
                uint8_t(highest->area), m_climb);
    }
  }

  rcContext m_context{false};
  const Bounds m_area;
  const float m_minNormalY;
  const int m_height, m_climb, m_radius;  // size and abilities of the character, in cells
  const Columns m_columns;
};

/// Converts the columns to ground, regions, contours and finally polygons with heights.
BakedNavigation Baker::Bake() {
  constexpr int minRegion = 64, mergedRegion = 400, maxEdge = 60;  // cells
  constexpr float edgeError = 1.3f, sampleDistance = 6 * CellSize, heightError = CellHeight;

  rcFilterLowHangingWalkableObstacles(&m_context, m_climb, *m_columns);
  rcFilterLedgeSpans(&m_context, m_height, m_climb, *m_columns);
  rcFilterWalkableLowHeightSpans(&m_context, m_height, *m_columns);

  const Held<rcCompactHeightfield, rcFreeCompactHeightfield> ground(rcAllocCompactHeightfield());
  const Held<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
  const Held<rcPolyMesh, rcFreePolyMesh> mesh(rcAllocPolyMesh());
  const Held<rcPolyMeshDetail, rcFreePolyMeshDetail> heights(rcAllocPolyMeshDetail());
  const bool isMade = rcBuildCompactHeightfield(&m_context, m_height, m_climb, *m_columns, *ground) &&
                      rcErodeWalkableArea(&m_context, m_radius, *ground) && rcBuildDistanceField(&m_context, *ground) &&
                      rcBuildRegions(&m_context, *ground, 0, minRegion, mergedRegion) &&
                      rcBuildContours(&m_context, *ground, edgeError, maxEdge, *contours) &&
                      rcBuildPolyMesh(&m_context, *contours, MaxVertices, *mesh) &&
                      rcBuildPolyMeshDetail(&m_context, *mesh, *ground, sampleDistance, heightError, *heights);
  if (!isMade || mesh->npolys == 0) return {{nullptr, dtFree}};
  std::fill_n(mesh->flags, mesh->npolys, uint16_t(1));  // all polygons are walkable
  return Pack(*mesh, *heights);
}

/// Converts the polygons to the format of the Detour library, which finds paths.
BakedNavigation Baker::Pack(const rcPolyMesh& mesh, const rcPolyMeshDetail& heights) const {
  dtNavMeshCreateParams params{};
  params.verts = mesh.verts;
  params.vertCount = mesh.nverts;
  params.polys = mesh.polys;
  params.polyAreas = mesh.areas;
  params.polyFlags = mesh.flags;
  params.polyCount = mesh.npolys;
  params.nvp = mesh.nvp;
  params.detailMeshes = heights.meshes;
  params.detailVerts = heights.verts;
  params.detailVertsCount = heights.nverts;
  params.detailTris = heights.tris;
  params.detailTriCount = heights.ntris;
  params.walkableHeight = float(m_height) * CellHeight;
  params.walkableRadius = float(m_radius) * CellSize;
  params.walkableClimb = float(m_climb) * CellHeight;
  std::copy_n(mesh.bmin, 3, params.bmin);
  std::copy_n(mesh.bmax, 3, params.bmax);
  params.cs = mesh.cs;
  params.ch = mesh.ch;
  params.buildBvTree = true;
  uint8_t* bytes = nullptr;
  int size = 0;
  dtCreateNavMeshData(&params, &bytes, &size);
  return {{bytes, dtFree}, size};
}

}  // namespace

BakedNavigation BakeNavigation(std::span<const Solid> obstacles, const Bounds& area, const CharacterCapsule& walker) {
  ThrowWithoutMemory();
  Baker baker(area, walker);
  for (const Solid& solid : obstacles) baker.Add(solid);
  return baker.Bake();
}

}  // namespace Engine
