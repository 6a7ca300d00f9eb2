#pragma once
#include <cmath>

namespace Engine {

inline constexpr float Pi = 3.14159265f;
inline constexpr float RadiansPerDegree = 0.017453292f, DegreesPerRadian = 57.29578f;

/// Trigonometric functions with angles in radians. They return the same bits on every machine. The standard library's
/// results differ in the last bit between versions and compilers, which would make the client and server of a match
/// diverge. None of them returns NaN for a finite argument.
float Sin(float);
float Cos(float);
float Tan(float);
float Asin(float);  // clamps its argument to the range from -1 to 1, as does Acos
float Acos(float);
float Atan2(float y, float x);

constexpr float Clamp(float value, float low, float high) { return value < low ? low : value > high ? high : value; }
constexpr float Clamp01(float value) { return Clamp(value, 0, 1); }
constexpr float Min(float a, float b) { return b < a ? b : a; }
constexpr float Max(float a, float b) { return a < b ? b : a; }
constexpr float Abs(float value) { return __builtin_fabsf(value); }  // std::abs isn't constexpr yet
/// Returns 1 for 0.
constexpr float Sign(float value) { return value < 0 ? -1.0f : 1.0f; }

/// Returns whether two numbers are equal except for rounding errors. The tolerance is relative, so hardly any number
/// counts as equal to 0.
constexpr bool NearlyEqual(float a, float b) {
  constexpr float smallest = 1.4e-45f;
  return Abs(b - a) < Max(1e-6f * Max(Abs(a), Abs(b)), 8 * smallest);
}

/// Interpolates from a to b. The fraction is clamped to the range from 0 to 1.
constexpr float Lerp(float a, float b, float fraction) {
  if (!(fraction > 0)) return a;
  return fraction < 1 ? a + (b - a) * fraction : b;
}
/// Returns the fraction for which Lerp returns the value. 0 if a and b are equal.
constexpr float InverseLerp(float a, float b, float value) { return a == b ? 0 : Clamp01((value - a) / (b - a)); }

constexpr float MoveTowards(float from, float to, float maxStep) {
  return Abs(to - from) <= maxStep ? to : from + Sign(to - from) * maxStep;
}

/// Rounds halves to the nearest even number.
inline float Round(float value) { return std::nearbyint(value); }
/// These return integers. A value outside the range of int becomes the nearest possible one, and NaN becomes 0.
int RoundToInt(float);
int FloorToInt(float);
int CeilToInt(float);

/// Wraps the value into the range from 0 to length, excluding length.
float Repeat(float value, float length);
/// Returns the shortest rotation from one angle to another, in degrees from -180 to 180.
float DeltaAngle(float fromDegrees, float toDegrees);

/// Approaches a target smoothly, like a damped spring, without overshooting. The caller keeps `velocity` between calls.
/// `smoothTime` is the delay in seconds with which a moving target is followed; a resting one is almost reached after
/// three times as long. `seconds` is the time since the last call.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float seconds, float maxSpeed = 1e18f);

}  // namespace Engine
