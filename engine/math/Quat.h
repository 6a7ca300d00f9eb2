#pragma once
#include "engine/math/Vec3.h"

namespace Engine {

/// A rotation, stored as a quaternion of length 1. Angles are in degrees. A positive yaw (about y) turns right, and a
/// positive pitch (about x) looks down. `a * b` applies b first.
struct Quat {
  float x = 0, y = 0, z = 0, w = 1;

  static const Quat Identity;

  /// Rotates about z first, then x, then y.
  static Quat FromEuler(Vec3 degrees);
  static Quat FromEuler(float x, float y, float z) { return FromEuler({x, y, z}); }
  /// Rotates about an axis of any length. An axis of length 0 results in no rotation.
  static Quat AngleAxis(float degrees, Vec3 axis);
  /// Returns the rotation that looks along `forward`, with its top towards `up`. If `forward` has length 0, there is no
  /// rotation.
  static Quat LookRotation(Vec3 forward, Vec3 up = Vec3::Up);
  /// Returns the shortest rotation from one direction to another.
  static Quat FromTo(Vec3 from, Vec3 to);

  /// Returns angles from 0 to 360, excluding 360.
  Vec3 ToEuler() const;
  constexpr Quat Inverse() const { return {-x, -y, -z, w}; }
  /// Returns the identity if the length is 0.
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
/// Two rotations are equal if they differ by less than a sixth of a degree.
constexpr bool operator==(Quat a, Quat b) { return Abs(Dot(a, b)) > 0.999999f; }

/// Returns the angle between two rotations, in degrees from 0 to 180.
float Angle(Quat a, Quat b);
/// Interpolates along the shortest rotation, at constant speed. The fraction is clamped to the range from 0 to 1.
Quat Slerp(Quat a, Quat b, float fraction);
/// Slerp with an error of up to a thousandth of a degree, in half the time. Used for bones.
Quat FastSlerp(Quat a, Quat b, float fraction);
/// Interpolates linearly and normalizes the result. This is faster than Slerp, but the speed isn't constant.
Quat Lerp(Quat a, Quat b, float fraction);
Quat MoveTowards(Quat from, Quat to, float maxDegrees);

}  // namespace Engine
