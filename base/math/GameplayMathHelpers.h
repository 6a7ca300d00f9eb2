#pragma once
#include "engine/math/Vec3.h"

namespace Zanter {
using namespace Engine;

/// Geometry of lines and boxes for abilities and movement. The order of the operations is fixed, because client and
/// server must get the same results.
class GameplayMathHelpers {
public:
  static Vec3 ProjectVectorOnVector(Vec3 vector, Vec3 direction);

  /// Finds where two lines meet, as a multiple of each line's direction. Returns false if the lines are parallel or
  /// don't come close enough to each other.
  static bool IntersectLineWithLine(Vec3 lineAOrigin, Vec3 lineADirection, Vec3 lineBOrigin, Vec3 lineBDirection,
                                    float& outLineAFactor, float& outLineBFactor);

  /// Finds the point where the ray enters the box, or the ray's origin if that is inside. The faces are part of the
  /// box.
  static bool IntersectRayAABBox(Vec3 originRay, Vec3 dirRay, Vec3 minBox, Vec3 maxBox, Vec3& coord);

  /// Finds the points where the segment enters the box, coming from each of its ends.
  static bool IntersectSegmentWithAABBox(Vec3 segPoint0, Vec3 segPoint1, Vec3 boxMin, Vec3 boxMax,
                                         Vec3& outIntersectPoint0, Vec3& outIntersectPoint1);

  static constexpr bool EqualsWithEpsilon(float a, float b, float epsilon = 0.01f) { return Abs(a - b) < epsilon; }
};

}  // namespace Zanter
