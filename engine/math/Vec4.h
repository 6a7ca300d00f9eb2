#pragma once
#include "engine/math/Vec3.h"

namespace Engine {

/// A 4D vector, used for columns of matrices, homogeneous coordinates and shader values. See Vec3 for rules that are
/// common to all vectors.
struct Vec4 {
  float x = 0, y = 0, z = 0, w = 0;

  constexpr float& operator[](int i) { return i == 0 ? x : i == 1 ? y : i == 2 ? z : w; }
  constexpr float operator[](int i) const { return i == 0 ? x : i == 1 ? y : i == 2 ? z : w; }

  constexpr Vec3 Xyz() const { return {x, y, z}; }
  constexpr Vec4 operator-() const { return {-x, -y, -z, -w}; }
  constexpr float SquaredLength() const { return x * x + y * y + z * z + w * w; }
  float Length() const { return std::sqrt(SquaredLength()); }
};

constexpr Vec4 operator+(Vec4 a, Vec4 b) { return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w}; }
constexpr Vec4 operator-(Vec4 a, Vec4 b) { return {a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w}; }
constexpr Vec4 operator*(Vec4 a, float b) { return {a.x * b, a.y * b, a.z * b, a.w * b}; }
constexpr Vec4 operator*(float a, Vec4 b) { return b * a; }
constexpr Vec4 operator/(Vec4 a, float b) { return {a.x / b, a.y / b, a.z / b, a.w / b}; }
constexpr bool operator==(Vec4 a, Vec4 b) { return (a - b).SquaredLength() < 1e-10f; }

constexpr float Dot(Vec4 a, Vec4 b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
constexpr Vec4 Lerp(Vec4 a, Vec4 b, float fraction) {
  return {Lerp(a.x, b.x, fraction), Lerp(a.y, b.y, fraction), Lerp(a.z, b.z, fraction), Lerp(a.w, b.w, fraction)};
}

}  // namespace Engine
