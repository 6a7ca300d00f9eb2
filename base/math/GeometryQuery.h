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

/// Tells in constant time which point of a surface lies under a position, or nearest to it as seen from above. A grid
/// names the nearest triangle for each of its cells. Making it is slow, and meant for loading time.
class GeometryQuery {
public:
  static constexpr float DETECTION_FALL_OFF = 50;  // the grid is so much wider than the surface, and reaches so far
  static constexpr float DEFAULT_GRID_SIZE = 0.4f;
  static constexpr uint16_t INVALID_ID = 0xFFFF;

  struct Data {
    struct Triangle {
      Vec3 P0, P1, P2;
      std::vector<int16_t> Neighbours;  // those that reach into the rectangle around it, in ascending order
    };
    std::vector<uint16_t> TriangleIdGrid;  // row by row along z
    int32_t GridSizeX = 0, GridSizeY = 0;
    float GridSizeUsed = DEFAULT_GRID_SIZE;
    std::vector<Triangle> WorldSpaceTriangles;
    Vec2 WorldBounds2DMin, WorldBounds2DMax;  // x and z
  };

  /// Three indices for each of at most 32768 triangles. Throws for more, and for an index that leads nowhere.
  static Data PrepareData(const Node& ownerTransform, std::span<const Vec3> vertices,
                          std::span<const uint32_t> triangles, float gridSize = DEFAULT_GRID_SIZE);
  static Data PrepareData(const Node& ownerTransform, const Model& model, float gridSize = DEFAULT_GRID_SIZE);

  static bool IsComputable(const Data& mesh, Vec3 fromPosition);
  /// With the height that the surface has there. Throws unless the position is computable.
  static Vec3 GetClosestPoint(const Data& mesh, Vec3 fromPosition);

  /// Akenine-Möller, Fast 3D Triangle-Box Overlap Testing, 2001. Touching counts.
  class TriangleBoxIntersection {
  public:
    static bool TriBoxOverlap(Vec3 boxcenter, Vec3 boxhalfsize, const std::array<Vec3, 3>& triverts);

    // Its steps, for a box around the origin.
    static void FindMinMax(float x0, float x1, float x2, float& min, float& max);
    static bool PlaneBoxOverlap(Vec3 normal, Vec3 vert, Vec3 maxbox);
    /// False when the axis that stands across an edge and an axis of the box parts the two. `a` and `b` are the edge's
    /// other two parts, `fa` and `fb` their sizes.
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
