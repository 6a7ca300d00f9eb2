#pragma once
#include "engine/math/Vec3.h"

namespace Engine {

/// A rotation, as a quaternion of length 1. Angles are in degrees. A positive yaw (about y) turns right, a positive
/// pitch (about x) looks down. `a * b` turns by b first.
struct Quat {
  float x = 0, y = 0, z = 0, w = 1;

  static const Quat Identity;

  /// Turns about z, then x, then y.
  static Quat FromEuler(Vec3 degrees);
  static Quat FromEuler(float x, float y, float z) { return FromEuler({x, y, z}); }
  /// About an axis, which needs no length of 1; without a direction it turns nothing.
  static Quat AngleAxis(float degrees, Vec3 axis);
  /// Looks along `forward`, with its head towards `up`. Without a direction it is the identity.
  static Quat LookRotation(Vec3 forward, Vec3 up = Vec3::Up);
  /// The shortest turn that brings one direction to another.
  static Quat FromTo(Vec3 from, Vec3 to);

  /// Each angle from 0 to 360, without 360 itself.
  Vec3 ToEuler() const;
  constexpr Quat Inverse() const { return {-x, -y, -z, w}; }
  /// The identity when it has no length.
  Quat Normalized() const;
  bool IsFinite() const { return std::isfinite(x) && std::isfinite(y) && std::isfinite(z) && std::isfinite(w); }
};

inline constexpr Quat Quat::Identity{0, 0, 0, 1};

constexpr Quat operator*(Quat a, Quat b) {
  return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
          a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}
constexpr Vec3 operator*(Quat q, Vec3 v) {
  const Vec3 axis{q.x, q.y, q.z}, t = Cross(axis, v) * 2;
  return v + t * q.w + Cross(axis, t);
}

constexpr float Dot(Quat a, Quat b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
/// Equal when they turn things to the same place, give or take a sixth of a degree.
constexpr bool operator==(Quat a, Quat b) { return Abs(Dot(a, b)) > 0.999999f; }

/// Between two rotations, in degrees from 0 to 180.
float Angle(Quat a, Quat b);
/// Takes the shorter way round, at an even speed; a fraction outside of 0 to 1 gives the nearer end.
Quat Slerp(Quat a, Quat b, float fraction);
/// Slerp to within a thousandth of a degree, in half the time: for bones.
Quat FastSlerp(Quat a, Quat b, float fraction);
/// The same on the straight way between the two quaternions: faster in its middle than at its ends.
Quat Lerp(Quat a, Quat b, float fraction);
Quat MoveTowards(Quat from, Quat to, float maxDegrees);

}  // namespace Engine
