#pragma once
#include "engine/math/Mat4.h"
#include "engine/math/Quat.h"
#include "engine/math/Vec2.h"
#include "engine/object/Object.h"

namespace Engine {
class Component;
class Mesh;
class Model;
class Node;
}  // namespace Engine

namespace Tessaryn::SimpleShape {
using namespace Engine;

/// Mathematics of shapes: nearest points, and values that follow a target.
class SimpleShapeHelper {
public:
  /// Returns the sine and the cosine of an angle in radians.
  static Vec2 SinCos(float a) { return {std::sin(a), std::cos(a)}; }
  static constexpr Vec2 VectorXY(Vec3 xyz) { return {xyz.x, xyz.y}; }
  static constexpr bool Zero(float v) { return NearlyEqual(v, 0); }
  /// Divides two numbers. Returns 0 if the divisor is 0.
  static constexpr float Divide(float a, float b) { return Zero(b) ? 0 : a / b; }
  static constexpr float Reciprocal(float v) { return Divide(1, v); }

  static Mat4 RotationMatrix(Quat q) { return Mat4::FromPose({}, q); }
  static Mat4 TranslationMatrix(Vec3 xyz) { return Mat4::FromPose(xyz, {}); }
  static Mat4 TranslationMatrix(float x, float y, float z) { return TranslationMatrix({x, y, z}); }
  static Mat4 ScalingMatrix(Vec3 xyz) { return Mat4::FromPose({}, {}, xyz); }
  static Mat4 ScalingMatrix(float x, float y, float z) { return ScalingMatrix({x, y, z}); }
  static Mat4 ScalingMatrix(float s) { return ScalingMatrix({s, s, s}); }

  /// Returns whether the point is on that side of the line, looking from a to b. A point on the line is on both sides.
  static constexpr bool PointLeftOfLine(Vec2 a, Vec2 b, Vec2 p) {
    return (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x) >= 0;
  }
  static constexpr bool PointRightOfLine(Vec2 a, Vec2 b, Vec2 p) {
    return (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x) <= 0;
  }

  // These accept references that are null or whose object is destroyed.
  static void StealthSet(const Ref<Model>& model, const Ref<Mesh>& mesh);  // does nothing if the model has that mesh
  static void SetPosition(const Ref<Node>& t, Vec3 v);
  static void SetRotation(const Ref<Node>& t, Quat q);
  static bool Enabled(const Ref<Component>& b);
  static Vec3 ClosestPointToLineSegment(Vec3 a, Vec3 b, Vec3 point);
  /// Returns a point on the first edge that `p` is outside of, or `p` projected onto the triangle if it is inside.
  static Vec3 ClosestPointToTriangle(Vec3 a, Vec3 b, Vec3 c, Vec3 p);
  /// Returns the weight of each vertex at the point. If the triangle has no area, all weight is on the first vertex.
  static Vec3 GetBarycentric(Vec2 a, Vec2 b, Vec2 c, Vec2 p);

  /// Returns the fraction of the distance to its target that a value covers in `elapsed` seconds. Several short steps
  /// have the same result as one long step.
  static float DampenFactor(float dampening, float elapsed) { return 1 - std::exp(-dampening * elapsed); }
  /// Moves a value towards its target, slower and slower. It only reaches the target if `minStep`, the minimum change
  /// per second, is above 0.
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
