#pragma once
#include "engine/math/Vec3.h"

namespace Zanter {
using namespace Engine;

/// Lines and boxes for abilities and movement. Client and server must agree, so every step is fixed.
class GameplayMathHelpers {
public:
  static Vec3 ProjectVectorOnVector(Vec3 vector, Vec3 direction);

  /// The factors tell where along each direction the lines meet. Parallel lines don't, and neither do those that pass
  /// each other too far away.
  static bool IntersectLineWithLine(Vec3 lineAOrigin, Vec3 lineADirection, Vec3 lineBOrigin, Vec3 lineBDirection,
                                    float& outLineAFactor, float& outLineBFactor);

  /// Where the ray enters the box, or its origin when that lies inside. Faces belong to the box.
  static bool IntersectRayAABBox(Vec3 originRay, Vec3 dirRay, Vec3 minBox, Vec3 maxBox, Vec3& coord);

  /// Where the segment enters the box, seen from each of its ends.
  static bool IntersectSegmentWithAABBox(Vec3 segPoint0, Vec3 segPoint1, Vec3 boxMin, Vec3 boxMax,
                                         Vec3& outIntersectPoint0, Vec3& outIntersectPoint1);

  static constexpr bool EqualsWithEpsilon(float a, float b, float epsilon = 0.01f) { return Abs(a - b) < epsilon; }
};

}  // namespace Zanter
