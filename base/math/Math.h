#pragma once
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"

/// Comparisons with a tolerance for rounding errors, and arcs of circles. A comparison with NaN is always false.
namespace Tessaryn::Math {
using Engine::Vec2, Engine::Vec3;

inline constexpr float MATH_FLOAT_EPSILON = 0.000001f;
inline constexpr float OneOverPI = 0.31830987f, TwoPI = 6.2831855f, TwoOverPI = 0.63661975f, HalfPI = 1.5707964f;

constexpr float CirclePerimeter(float radius) { return (radius + radius) * Engine::Pi; }
/// These convert between the length of an arc and its angle in degrees.
constexpr float ArcLenghtToAngle(float radius, float lenght) { return lenght / radius * Engine::DegreesPerRadian; }
constexpr float AngleToArcLength(float radius, float angle) { return angle * Engine::Pi * radius / 180; }

constexpr bool IsNullWithEpsilon(float value, float epsilon = MATH_FLOAT_EPSILON) {
  return Engine::Abs(value) <= epsilon;
}
constexpr bool IsNullWithEpsilon(Vec2 value, float epsilon = MATH_FLOAT_EPSILON) {
  return IsNullWithEpsilon(value.x, epsilon) && IsNullWithEpsilon(value.y, epsilon);
}
constexpr bool IsNullWithEpsilon(Vec3 value, float epsilon = MATH_FLOAT_EPSILON) {
  return IsNullWithEpsilon(Vec2{value.x, value.y}, epsilon) && IsNullWithEpsilon(value.z, epsilon);
}
constexpr bool IsEqualWithEpsilon(float x, float y, float epsilon = 2 * MATH_FLOAT_EPSILON) {
  return IsNullWithEpsilon(x - y, epsilon);
}
constexpr bool IsEqualWithEpsilon(Vec3 x, Vec3 y, float epsilon = 2 * MATH_FLOAT_EPSILON) {
  return IsNullWithEpsilon(x - y, epsilon);
}

constexpr bool LesserWithEpsilon(float x, float y, float epsilon = MATH_FLOAT_EPSILON) { return y - x > epsilon; }
constexpr bool LesserOrEqualWithEpsilon(float x, float y, float epsilon = MATH_FLOAT_EPSILON) {
  return x < y + epsilon;
}
constexpr bool GreaterWithEpsilon(float x, float y, float epsilon = MATH_FLOAT_EPSILON) { return x - y > epsilon; }
constexpr bool GreaterOrEqualWithEpsilon(float x, float y, float epsilon = MATH_FLOAT_EPSILON) {
  return y < x + epsilon;
}

}  // namespace Tessaryn::Math
