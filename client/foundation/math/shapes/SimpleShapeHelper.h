#pragma once
#include "engine/math/Quat.h"
#include "engine/math/Vec2.h"

namespace Tessaryn::SimpleShape {
using namespace Engine;

/// Nearest points, and values that follow a target.
class SimpleShapeHelper {
public:
  static Vec3 ClosestPointToLineSegment(Vec3 a, Vec3 b, Vec3 point);
  /// On the edge that the point lies outside of; the first one counts when there are two.
  static Vec3 ClosestPointToTriangle(Vec3 a, Vec3 b, Vec3 c, Vec3 p);
  /// How much of each corner the point has. A triangle without area gives the first corner.
  static Vec3 GetBarycentric(Vec2 a, Vec2 b, Vec2 c, Vec2 p);

  /// The part of the way to its target that a value covers in that time, the same at every frame rate.
  static float DampenFactor(float dampening, float elapsed) { return 1 - std::exp(-dampening * elapsed); }
  /// With a smallest step for each second the value arrives, too.
  static float Dampen(float current, float target, float dampening, float elapsed, float minStep = 0) {
    return MoveTowards(current, target, elapsed * minStep + Abs(target - current) * DampenFactor(dampening, elapsed));
  }
  static Vec3 Dampen3(Vec3 current, Vec3 target, float dampening, float elapsed, float minStep = 0) {
    const float distance = Distance(current, target);
    return MoveTowards(current, target, elapsed * minStep + distance * DampenFactor(dampening, elapsed));
  }
  static Quat Dampen(Quat current, Quat target, float dampening, float elapsed, float minStep = 0) {
    const float angle = Angle(current, target);
    return MoveTowards(current, target, elapsed * minStep + angle * DampenFactor(dampening, elapsed));
  }
};

}  // namespace Tessaryn::SimpleShape
