#pragma once
#include "engine/math/Math.h"

namespace Engine {

/// A 3D vector in a left-handed coordinate system: x points right, y up and z forward.
///
/// These rules are common to all vectors. Two vectors are equal if their distance is below 0.00001. A vector that is
/// shorter than this has no direction and normalizes to zero. All functions return finite numbers for vectors up to a
/// length of 1e18.
struct Vec3 {
  float x = 0, y = 0, z = 0;

  static const Vec3 Zero, One, Right, Up, Forward;

  constexpr float& operator[](int i) { return i == 0 ? x : i == 1 ? y : z; }
  constexpr float operator[](int i) const { return i == 0 ? x : i == 1 ? y : z; }

  constexpr Vec3 operator-() const { return {-x, -y, -z}; }
  constexpr Vec3& operator+=(Vec3 b) { return *this = {x + b.x, y + b.y, z + b.z}; }
  constexpr Vec3& operator-=(Vec3 b) { return *this = {x - b.x, y - b.y, z - b.z}; }
  constexpr Vec3& operator*=(float b) { return *this = {x * b, y * b, z * b}; }
  constexpr Vec3& operator/=(float b) { return *this = {x / b, y / b, z / b}; }

  constexpr float SquaredLength() const { return x * x + y * y + z * z; }
  float Length() const { return std::sqrt(SquaredLength()); }
  Vec3 Normalized() const;
  bool IsFinite() const { return std::isfinite(x) && std::isfinite(y) && std::isfinite(z); }
};

inline constexpr Vec3 Vec3::Zero{0, 0, 0}, Vec3::One{1, 1, 1}, Vec3::Right{1, 0, 0}, Vec3::Up{0, 1, 0},
    Vec3::Forward{0, 0, 1};

constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
constexpr Vec3 operator*(Vec3 a, float b) { return {a.x * b, a.y * b, a.z * b}; }
constexpr Vec3 operator*(float a, Vec3 b) { return b * a; }
constexpr Vec3 operator/(Vec3 a, float b) { return {a.x / b, a.y / b, a.z / b}; }
constexpr bool operator==(Vec3 a, Vec3 b) { return (a - b).SquaredLength() < 1e-10f; }

constexpr Vec3 Scale(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
constexpr Vec3 Abs(Vec3 v) { return {Abs(v.x), Abs(v.y), Abs(v.z)}; }
constexpr Vec3 Min(Vec3 a, Vec3 b) { return {Min(a.x, b.x), Min(a.y, b.y), Min(a.z, b.z)}; }
constexpr Vec3 Max(Vec3 a, Vec3 b) { return {Max(a.x, b.x), Max(a.y, b.y), Max(a.z, b.z)}; }
constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
/// Cross(Up, Forward) is Right.
constexpr Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
inline float Distance(Vec3 a, Vec3 b) { return (a - b).Length(); }

constexpr Vec3 Lerp(Vec3 a, Vec3 b, float fraction) {
  return {Lerp(a.x, b.x, fraction), Lerp(a.y, b.y, fraction), Lerp(a.z, b.z, fraction)};
}

inline Vec3 Vec3::Normalized() const {
  const float length = Length();
  return length > 1e-5f ? *this / length : Vec3();
}

/// Shortens a vector that is longer than `maxLength`.
inline Vec3 ClampLength(Vec3 v, float maxLength) {
  return v.SquaredLength() > maxLength * maxLength ? v.Normalized() * maxLength : v;
}
inline Vec3 MoveTowards(Vec3 from, Vec3 to, float maxStep) {
  const float distance = Distance(from, to);
  return distance <= maxStep || distance == 0 ? to : from + (to - from) * (maxStep / distance);
}

/// These return the component of a vector along a direction, and along a plane with this normal. Neither `direction`
/// nor `normal` needs a length of 1.
inline Vec3 Project(Vec3 v, Vec3 direction) {
  const Vec3 unit = direction.Normalized();
  return unit * Dot(v, unit);
}
inline Vec3 ProjectOnPlane(Vec3 v, Vec3 normal) { return v - Project(v, normal); }

/// Returns the angle in degrees from 0 to 180. 0 if one of the vectors has no direction.
inline float Angle(Vec3 from, Vec3 to) {
  const Vec3 a = from.Normalized(), b = to.Normalized();
  return Atan2(Cross(a, b).Length(), Dot(a, b)) * DegreesPerRadian;
}
/// Returns a positive angle for a clockwise rotation as seen against the axis. For the axis Up, this is a turn to the
/// right.
inline float SignedAngle(Vec3 from, Vec3 to, Vec3 axis) {
  return Angle(from, to) * Sign(Dot(Cross(from.Normalized(), to.Normalized()), axis));
}

/// Approaches a target smoothly, like a damped spring, without overshooting. The caller keeps `velocity` between calls.
Vec3 SmoothDamp(Vec3 from, Vec3 to, Vec3& velocity, float smoothTime, float seconds, float maxSpeed = 1e18f);

}  // namespace Engine
