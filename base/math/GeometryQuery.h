#pragma once
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

namespace Engine {
class Model;
class Node;
}  // namespace Engine

namespace Tessaryn::Physics {
using namespace Engine;

/// Finds the point of a surface directly above or below a position, or the nearest one as seen from above. A grid
/// stores the nearest triangle for each cell, so a query takes constant time. Building the grid is slow, so do it while
/// loading.
class GeometryQuery {
public:
  // The grid extends beyond the surface by half of this on each side, in metres. Positions outside the grid find no
  // triangle.
  static constexpr float DETECTION_FALL_OFF = 50;
  static constexpr float DEFAULT_GRID_SIZE = 0.4f;
  static constexpr uint16_t INVALID_ID = 0xFFFF;

  struct Data {
    struct Triangle {
      Vec3 P0, P1, P2;
      std::vector<int16_t> Neighbours;  // triangles that overlap this one's bounding rectangle, in ascending order
    };
    std::vector<uint16_t> TriangleIdGrid;  // rows along x, one after the other in the direction of z
    int32_t GridSizeX = 0, GridSizeY = 0;
    float GridSizeUsed = DEFAULT_GRID_SIZE;
    std::vector<Triangle> WorldSpaceTriangles;
    Vec2 WorldBounds2DMin, WorldBounds2DMax;  // x and z
  };

  /// `triangles` holds three indices for each triangle. Throws if there are more than 32768 triangles or an index is
  /// out of range.
  static Data PrepareData(const Node& ownerTransform, std::span<const Vec3> vertices,
                          std::span<const uint32_t> triangles, float gridSize = DEFAULT_GRID_SIZE);
  static Data PrepareData(const Node& ownerTransform, const Model& model, float gridSize = DEFAULT_GRID_SIZE);

  static bool IsComputable(const Data& mesh, Vec3 fromPosition);
  /// Returns the nearest point together with the surface's height there. Throws unless IsComputable returns true.
  static Vec3 GetClosestPoint(const Data& mesh, Vec3 fromPosition);

  /// Tests whether a triangle and a box overlap (Akenine-Möller, Fast 3D Triangle-Box Overlap Testing, 2001). Touching
  /// counts as overlapping.
  class TriangleBoxIntersection {
  public:
    static bool TriBoxOverlap(Vec3 boxcenter, Vec3 boxhalfsize, const std::array<Vec3, 3>& triverts);

    // The steps of TriBoxOverlap, for a box around the origin.
    static void FindMinMax(float x0, float x1, float x2, float& min, float& max);
    static bool PlaneBoxOverlap(Vec3 normal, Vec3 vert, Vec3 maxbox);
    /// Return false if the triangle and the box are apart along an axis that is perpendicular to an edge of the
    /// triangle and to an axis of the box. `a` and `b` are the edge's two other components, `fa` and `fb` their
    /// absolute values.
    static bool AXISTEST_X01(float a, float b, float fa, float fb, Vec3 v0, Vec3 v1, Vec3 v2, Vec3 boxhalfsize);
    static bool AXISTEST_X2(float a, float b, float fa, float fb, Vec3 v0, Vec3 v1, Vec3 v2, Vec3 boxhalfsize);
    static bool AXISTEST_Y02(float a, float b, float fa, float fb, Vec3 v0, Vec3 v1, Vec3 v2, Vec3 boxhalfsize);
    static bool AXISTEST_Y1(float a, float b, float fa, float fb, Vec3 v0, Vec3 v1, Vec3 v2, Vec3 boxhalfsize);
    static bool AXISTEST_Z12(float a, float b, float fa, float fb, Vec3 v0, Vec3 v1, Vec3 v2, Vec3 boxhalfsize);
    static bool AXISTEST_Z0(float a, float b, float fa, float fb, Vec3 v0, Vec3 v1, Vec3 v2, Vec3 boxhalfsize);
  };

private:
  static uint16_t FindBestTriangle2D(const Data& data, Vec2 position);
};

}  // namespace Tessaryn::Physics
