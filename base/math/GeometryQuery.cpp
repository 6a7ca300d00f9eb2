#include "base/math/GeometryQuery.h"

#include "engine/geometry/Mesh.h"
#include "engine/log/Log.h"
#include "engine/object/Node.h"
#include "engine/render/Model.h"
#include "engine/text/Format.h"

#include <algorithm>
#include <stdexcept>

namespace Tessaryn::Physics {
namespace {

using Triangle = GeometryQuery::Data::Triangle;
using Overlap = GeometryQuery::TriangleBoxIntersection;

constexpr Vec3 OnGround(Vec3 v) { return {v.x, 0, v.z}; }
constexpr float GroundDot(Vec3 a, Vec3 b) { return a.x * b.x + a.z * b.z; }

struct Closest {
  Vec3 m_point;
  bool m_isInside = false;
};

/// Finds the nearest point of a triangle as seen from above (Ericson, Real-Time Collision Detection, 5.1.5). Vertical
/// edges have no length in this view, and are skipped.
Closest ClosestFromAbove(const Triangle& triangle, Vec3 p) {
  const Vec3 a = triangle.P0, b = triangle.P1, c = triangle.P2, ab = b - a, ac = c - a;
  const float d1 = GroundDot(ab, p - a), d2 = GroundDot(ac, p - a);
  if (d1 <= 0 && d2 <= 0) return {a};
  const float d3 = GroundDot(ab, p - b), d4 = GroundDot(ac, p - b);
  if (d3 >= 0 && d4 <= d3) return {b};
  const float vc = d1 * d4 - d3 * d2;
  if (vc <= 0 && d1 >= 0 && d3 <= 0 && d1 > d3) return {a + ab * (d1 / (d1 - d3))};
  const float d5 = GroundDot(ab, p - c), d6 = GroundDot(ac, p - c);
  if (d6 >= 0 && d5 <= d6) return {c};
  const float vb = d5 * d2 - d1 * d6;
  if (vb <= 0 && d2 >= 0 && d6 <= 0 && d2 > d6) return {a + ac * (d2 / (d2 - d6))};
  const float va = d3 * d6 - d5 * d4, fromB = d4 - d3, fromC = d5 - d6;
  if (va <= 0 && fromB >= 0 && fromC >= 0 && fromB + fromC > 0) return {b + (c - b) * (fromB / (fromB + fromC))};
  const float area = va + vb + vc;
  return area > 0 ? Closest{a + ab * (vb / area) + ac * (vc / area), true} : Closest{a};
}

void FindNeighbours(std::vector<Triangle>& all) {
  for (Triangle& triangle : all) {
    Bounds footprint = Bounds::Empty;
    for (const Vec3 vertex : {triangle.P0, triangle.P1, triangle.P2}) footprint.Add(OnGround(vertex));
    // Slightly enlarged, because rounding could otherwise separate triangles that only share a vertex.
    const Vec3 half = footprint.Extents() + Vec3{1e-4f, 1, 1e-4f};
    for (size_t i = 0; i < all.size(); ++i) {
      const Triangle& other = all[i];
      if (&other != &triangle && Overlap::TriBoxOverlap(footprint.Centre(), half,
                                                        {OnGround(other.P0), OnGround(other.P1), OnGround(other.P2)})) {
        triangle.Neighbours.push_back(int16_t(i));
      }
    }
  }
}

/// Positions up to one cell before the grid count as part of its first cell.
uint16_t TriangleOfCell(const GeometryQuery::Data& mesh, Vec3 position) {
  const float x = (position.x - mesh.WorldBounds2DMin.x) / mesh.GridSizeUsed;
  const float z = (position.z - mesh.WorldBounds2DMin.y) / mesh.GridSizeUsed;
  const bool isInside = x > -1 && x < float(mesh.GridSizeX) && z > -1 && z < float(mesh.GridSizeY);
  if (!isInside || mesh.TriangleIdGrid.empty()) return GeometryQuery::INVALID_ID;
  return mesh.TriangleIdGrid[size_t(int(x) + mesh.GridSizeX * int(z))];
}

/// Returns whether the projections of two vertices and of the box onto an axis overlap.
bool OverlapOnAxis(Vec3 axis, Vec3 first, Vec3 second, float radius) {
  const float p = Dot(axis, first), q = Dot(axis, second);
  return std::min(p, q) <= radius && std::max(p, q) >= -radius;
}

}  // namespace

GeometryQuery::Data GeometryQuery::PrepareData(const Node& ownerTransform, std::span<const Vec3> vertices,
                                               std::span<const uint32_t> triangles, float gridSize) {
  if (vertices.empty() || triangles.size() / 3 > 32768 || !(gridSize > 0) ||
      std::ranges::any_of(triangles, [&](uint32_t index) { return index >= vertices.size(); })) {
    throw std::invalid_argument("GeometryQuery can't make a grid of this mesh");
  }
  Data data{.GridSizeUsed = gridSize};
  const Pose pose = ownerTransform.WorldPose();
  Bounds bounds{pose.TransformPoint(vertices[0]), pose.TransformPoint(vertices[0])};
  const auto vertex = [&](size_t index) {
    const Vec3 point = pose.TransformPoint(vertices[triangles[index]]);
    bounds.Add(point);
    return point;
  };
  for (size_t i = 0; i + 2 < triangles.size(); i += 3)
    data.WorldSpaceTriangles.push_back({vertex(i), vertex(i + 1), vertex(i + 2), {}});
  FindNeighbours(data.WorldSpaceTriangles);

  bounds = bounds.Expanded(DETECTION_FALL_OFF / 2);
  data.WorldBounds2DMin = {bounds.m_min.x, bounds.m_min.z};
  data.WorldBounds2DMax = {bounds.m_max.x, bounds.m_max.z};
  data.GridSizeX = int32_t(std::ceil(bounds.Size().x / gridSize));
  data.GridSizeY = int32_t(std::ceil(bounds.Size().z / gridSize));
  Log(LogKind::Message, Format("Grid : {0:0#.##} KB", double(data.GridSizeX) * data.GridSizeY * 2 / 1024));
  for (int z = 0; z < data.GridSizeY; ++z) {
    for (int x = 0; x < data.GridSizeX; ++x) {
      const Vec2 centre = data.WorldBounds2DMin + Vec2{float(x) + 0.5f, float(z) + 0.5f} * gridSize;
      data.TriangleIdGrid.push_back(FindBestTriangle2D(data, centre));
    }
  }
  return data;
}

GeometryQuery::Data GeometryQuery::PrepareData(const Node& ownerTransform, const Model& model, float gridSize) {
  const MeshData& mesh = model.GetMesh()->Data();
  return PrepareData(ownerTransform, mesh.m_positions, mesh.m_indices, gridSize);
}

uint16_t GeometryQuery::FindBestTriangle2D(const Data& data, Vec2 position) {
  const Vec2 low = data.WorldBounds2DMin, high = data.WorldBounds2DMax;
  if (position.x < low.x || position.y < low.y || position.x > high.x || position.y > high.y) return INVALID_ID;
  const Vec3 point{position.x, 0, position.y};
  uint16_t best = INVALID_ID;
  float smallest = INFINITY;
  for (size_t i = 0; i < data.WorldSpaceTriangles.size(); ++i) {
    const float distance =
        OnGround(ClosestFromAbove(data.WorldSpaceTriangles[i], point).m_point - point).SquaredLength();
    if (distance >= smallest) continue;
    smallest = distance;
    best = uint16_t(i);
  }
  return smallest > DETECTION_FALL_OFF * DETECTION_FALL_OFF ? INVALID_ID : best;
}

bool GeometryQuery::IsComputable(const Data& mesh, Vec3 fromPosition) {
  return TriangleOfCell(mesh, fromPosition) != INVALID_ID;
}

Vec3 GeometryQuery::GetClosestPoint(const Data& mesh, Vec3 fromPosition) {
  const Triangle& first = mesh.WorldSpaceTriangles.at(TriangleOfCell(mesh, fromPosition));
  const auto distance = [&](const Closest& closest) {
    return OnGround(closest.m_point - fromPosition).SquaredLength();
  };
  Closest best = ClosestFromAbove(first, fromPosition);
  for (const int16_t neighbour : first.Neighbours) {
    if (best.m_isInside) break;
    const Closest candidate = ClosestFromAbove(mesh.WorldSpaceTriangles[size_t(neighbour)], fromPosition);
    if (candidate.m_isInside || distance(candidate) < distance(best)) best = candidate;
  }
  return best.m_point;
}

// Triangle and box

bool Overlap::AXISTEST_X01(float a, float b, float fa, float fb, Vec3 v0, Vec3, Vec3 v2, Vec3 boxhalfsize) {
  return OverlapOnAxis({0, a, -b}, v0, v2, fa * boxhalfsize.y + fb * boxhalfsize.z);
}
bool Overlap::AXISTEST_X2(float a, float b, float fa, float fb, Vec3 v0, Vec3 v1, Vec3, Vec3 boxhalfsize) {
  return OverlapOnAxis({0, a, -b}, v0, v1, fa * boxhalfsize.y + fb * boxhalfsize.z);
}
bool Overlap::AXISTEST_Y02(float a, float b, float fa, float fb, Vec3 v0, Vec3, Vec3 v2, Vec3 boxhalfsize) {
  return OverlapOnAxis({-a, 0, b}, v0, v2, fa * boxhalfsize.x + fb * boxhalfsize.z);
}
bool Overlap::AXISTEST_Y1(float a, float b, float fa, float fb, Vec3 v0, Vec3 v1, Vec3, Vec3 boxhalfsize) {
  return OverlapOnAxis({-a, 0, b}, v0, v1, fa * boxhalfsize.x + fb * boxhalfsize.z);
}
bool Overlap::AXISTEST_Z12(float a, float b, float fa, float fb, Vec3, Vec3 v1, Vec3 v2, Vec3 boxhalfsize) {
  return OverlapOnAxis({a, -b, 0}, v1, v2, fa * boxhalfsize.x + fb * boxhalfsize.y);
}
bool Overlap::AXISTEST_Z0(float a, float b, float fa, float fb, Vec3 v0, Vec3 v1, Vec3, Vec3 boxhalfsize) {
  return OverlapOnAxis({a, -b, 0}, v0, v1, fa * boxhalfsize.x + fb * boxhalfsize.y);
}

void Overlap::FindMinMax(float x0, float x1, float x2, float& min, float& max) {
  min = std::min({x0, x1, x2});
  max = std::max({x0, x1, x2});
}

bool Overlap::PlaneBoxOverlap(Vec3 normal, Vec3 vert, Vec3 maxbox) {
  Vec3 farthest;  // the corner of the box that is farthest along the normal
  for (int q = 0; q < 3; ++q) farthest[q] = normal[q] > 0 ? maxbox[q] : -maxbox[q];
  return Dot(normal, -farthest - vert) <= 0 && Dot(normal, farthest - vert) >= 0;
}

bool Overlap::TriBoxOverlap(Vec3 boxcenter, Vec3 boxhalfsize, const std::array<Vec3, 3>& triverts) {
  const Vec3 v0 = triverts[0] - boxcenter, v1 = triverts[1] - boxcenter, v2 = triverts[2] - boxcenter;
  const auto passes = [&](Vec3 e, auto testX, auto testY, auto testZ) {
    return testX(e.z, e.y, Abs(e.z), Abs(e.y), v0, v1, v2, boxhalfsize) &&
           testY(e.z, e.x, Abs(e.z), Abs(e.x), v0, v1, v2, boxhalfsize) &&
           testZ(e.y, e.x, Abs(e.y), Abs(e.x), v0, v1, v2, boxhalfsize);
  };
  if (!passes(v1 - v0, AXISTEST_X01, AXISTEST_Y02, AXISTEST_Z12) ||
      !passes(v2 - v1, AXISTEST_X01, AXISTEST_Y02, AXISTEST_Z0) ||
      !passes(v0 - v2, AXISTEST_X2, AXISTEST_Y1, AXISTEST_Z12)) {
    return false;
  }
  for (int q = 0; q < 3; ++q) {
    float min, max;
    FindMinMax(v0[q], v1[q], v2[q], min, max);
    if (min > boxhalfsize[q] || max < -boxhalfsize[q]) return false;
  }
  return PlaneBoxOverlap(Cross(v1 - v0, v2 - v1), v0, boxhalfsize);
}

}  // namespace Tessaryn::Physics
