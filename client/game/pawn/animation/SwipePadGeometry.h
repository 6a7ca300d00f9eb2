#pragma once
#include "engine/render/View.h"

/// Converts between the swipe pad, whose coordinates go from -1 to 1, the screen and the world.
namespace Zanter::SwipePadGeometry {
using namespace Engine;

/// The point is one metre in front of the camera.
constexpr Vec3 ConvertSwipePadPointToViewPortPoint(Vec2 point) { return {point.x / 2 + 0.5f, point.y / 2 + 0.5f, 1}; }
constexpr Vec2 ConvertViewPortPointToSwipePadPoint(Vec3 point) { return {2 * point.x - 1, 2 * point.y - 1}; }
inline Vec3 ConvertSwipePadPointToWorldPoint(const View& view, Vec2 point) {
  return view.FromViewport(ConvertSwipePadPointToViewPortPoint(point));
}

/// If there are fewer than two intersections, the points of the line fill the rest.
struct Intersections {
  int m_Count;
  Vec2 m_First, m_Second;
};
inline Intersections FindLineCircleIntersections(Vec2 centre, float radius, Vec2 point1, Vec2 point2) {
  const Vec2 segment = point2 - point1, offset = point1 - centre;
  const float a = segment.SquaredLength(), b = 2 * Dot(offset, segment), c = offset.SquaredLength() - radius * radius;
  const float discriminant = b * b - 4 * a * c;
  if (a <= 1e-7f || discriminant < 0) return {0, point1, point2};
  const auto at = [&](float root) { return point1 + segment * ((root - b) / (2 * a)); };
  if (discriminant == 0) return {1, at(0), point2};
  return {2, at(std::sqrt(discriminant)), at(-std::sqrt(discriminant))};
}

}  // namespace Zanter::SwipePadGeometry
