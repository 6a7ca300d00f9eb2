#pragma once
#include "engine/math/Math.h"

namespace Engine {

/// A 2D vector. See Vec3 for rules that are common to all vectors.
struct Vec2 {
  float x = 0, y = 0;

  static const Vec2 Zero, One, Right, Up;

  constexpr float& operator[](int i) { return i == 0 ? x : y; }
  constexpr float operator[](int i) const { return i == 0 ? x : y; }

  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr Vec2& operator+=(Vec2 b) { return *this = {x + b.x, y + b.y}; }
  constexpr Vec2& operator-=(Vec2 b) { return *this = {x - b.x, y - b.y}; }
  constexpr Vec2& operator*=(float b) { return *this = {x * b, y * b}; }
  constexpr Vec2& operator/=(float b) { return *this = {x / b, y / b}; }

  constexpr float SquaredLength() const { return x * x + y * y; }
  float Length() const { return std::sqrt(SquaredLength()); }
  Vec2 Normalized() const;
};

inline constexpr Vec2 Vec2::Zero{0, 0}, Vec2::One{1, 1}, Vec2::Right{1, 0}, Vec2::Up{0, 1};

constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
constexpr Vec2 operator*(Vec2 a, float b) { return {a.x * b, a.y * b}; }
constexpr Vec2 operator*(float a, Vec2 b) { return b * a; }
constexpr Vec2 operator/(Vec2 a, float b) { return {a.x / b, a.y / b}; }
constexpr bool operator==(Vec2 a, Vec2 b) { return (a - b).SquaredLength() < 1e-10f; }

constexpr Vec2 Scale(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
constexpr Vec2 Min(Vec2 a, Vec2 b) { return {Min(a.x, b.x), Min(a.y, b.y)}; }
constexpr Vec2 Max(Vec2 a, Vec2 b) { return {Max(a.x, b.x), Max(a.y, b.y)}; }
constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
inline float Distance(Vec2 a, Vec2 b) { return (a - b).Length(); }

constexpr Vec2 Lerp(Vec2 a, Vec2 b, float fraction) { return {Lerp(a.x, b.x, fraction), Lerp(a.y, b.y, fraction)}; }

inline Vec2 Vec2::Normalized() const {
  const float length = Length();
  return length > 1e-5f ? *this / length : Vec2();
}

/// Shortens a vector that is longer than `maxLength`.
inline Vec2 ClampLength(Vec2 v, float maxLength) {
  return v.SquaredLength() > maxLength * maxLength ? v.Normalized() * maxLength : v;
}
inline Vec2 MoveTowards(Vec2 from, Vec2 to, float maxStep) {
  const float distance = Distance(from, to);
  return distance <= maxStep || distance == 0 ? to : from + (to - from) * (maxStep / distance);
}

/// Returns the angle in degrees from -180 to 180, positive counterclockwise. 0 if one of the vectors has no direction.
inline float SignedAngle(Vec2 from, Vec2 to) {
  const Vec2 a = from.Normalized(), b = to.Normalized();
  return Atan2(a.x * b.y - a.y * b.x, Dot(a, b)) * DegreesPerRadian;
}

}  // namespace Engine
