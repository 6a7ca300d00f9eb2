#include "base/math/GameplayMathHelpers.h"

namespace Zanter {

Vec3 GameplayMathHelpers::ProjectVectorOnVector(Vec3 vector, Vec3 direction) {
  const float squared = Dot(direction, direction);
  if (vector == Vec3::Zero || NearlyEqual(squared, 0)) return Vec3::Zero;
  return direction * (Dot(vector, direction) / squared);
}

bool GameplayMathHelpers::IntersectLineWithLine(Vec3 lineAOrigin, Vec3 lineADirection, Vec3 lineBOrigin,
                                                Vec3 lineBDirection, float& outLineAFactor, float& outLineBFactor) {
  outLineAFactor = outLineBFactor = 0;
  const Vec3 between = lineBOrigin - lineAOrigin;
  const Vec3 normal = Cross(lineADirection, lineBDirection);
  constexpr float tolerance = 0.01f;
  if (normal == Vec3::Zero || Abs(Dot(between, normal)) > tolerance) return false;

  // Looking along the axis that is closest to the normal, the lines are furthest from being parallel.
  const Vec3 size = Abs(normal);
  const int axis = size.z > size.x && size.z > size.y ? 2 : size.x > size.y ? 0 : 1;
  outLineAFactor = Cross(between, lineBDirection)[axis] / normal[axis];
  outLineBFactor = Cross(between, lineADirection)[axis] / normal[axis];
  return true;
}

/// Uses Woo's method (Graphics Gems, 1990): of the planes between the ray's origin and the box, the one that the ray
/// reaches last decides.
bool GameplayMathHelpers::IntersectRayAABBox(Vec3 originRay, Vec3 dirRay, Vec3 minBox, Vec3 maxBox, Vec3& coord) {
  Vec3 reachedAt{-1, -1, -1};
  bool isInside = true;
  for (int i = 0; i < 3; ++i) {
    if (originRay[i] >= minBox[i] && originRay[i] <= maxBox[i]) continue;
    isInside = false;
    coord[i] = originRay[i] < minBox[i] ? minBox[i] : maxBox[i];
    if (dirRay[i] != 0) reachedAt[i] = (coord[i] - originRay[i]) / dirRay[i];
  }
  if (isInside) {
    coord = originRay;
    return true;
  }

  int last = reachedAt.y > reachedAt.x ? 1 : 0;
  if (reachedAt.z > reachedAt[last]) last = 2;
  if (reachedAt[last] < 0) return false;
  for (int i = 0; i < 3; ++i) {
    if (i == last) continue;
    coord[i] = originRay[i] + reachedAt[last] * dirRay[i];
    if (coord[i] < minBox[i] || coord[i] > maxBox[i]) return false;
  }
  return true;
}

bool GameplayMathHelpers::IntersectSegmentWithAABBox(Vec3 segPoint0, Vec3 segPoint1, Vec3 boxMin, Vec3 boxMax,
                                                     Vec3& outIntersectPoint0, Vec3& outIntersectPoint1) {
  const Vec3 direction = segPoint1 - segPoint0;
  return IntersectRayAABBox(segPoint0, direction, boxMin, boxMax, outIntersectPoint0) &&
         IntersectRayAABBox(segPoint1, -direction, boxMin, boxMax, outIntersectPoint1);
}

}  // namespace Zanter
