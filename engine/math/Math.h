#pragma once
#include <cmath>

namespace Engine {

inline constexpr float Pi = 3.14159265f;
inline constexpr float RadiansPerDegree = 0.017453292f, DegreesPerRadian = 57.29578f;

/// In radians. The standard library's own differ in the last bit between versions and compilers, which would part the
/// two ends of a match; these give the same bits everywhere. None of them gives NaN for a finite argument.
float Sin(float);
float Cos(float);
float Tan(float);
float Asin(float);  // cuts its argument at -1 and 1, as does Acos
float Acos(float);
float Atan2(float y, float x);

constexpr float Clamp(float value, float low, float high) { return value < low ? low : value > high ? high : value; }
constexpr float Clamp01(float value) { return Clamp(value, 0, 1); }
constexpr float Min(float a, float b) { return b < a ? b : a; }
constexpr float Max(float a, float b) { return a < b ? b : a; }
constexpr float Abs(float value) { return __builtin_fabsf(value); }  // std::abs isn't constexpr yet
constexpr float Sign(float value) { return value < 0 ? -1.0f : 1.0f; }

/// Equal up to rounding. Beside 0 only the very smallest numbers count as 0.
constexpr bool Near(float a, float b) {
  constexpr float smallest = 1.4e-45f;
  return Abs(b - a) < Max(1e-6f * Max(Abs(a), Abs(b)), 8 * smallest);
}

/// From a to b; a fraction outside of 0 to 1 gives the nearer end.
constexpr float Lerp(float a, float b, float fraction) {
  if (!(fraction > 0)) return a;
  return fraction < 1 ? a + (b - a) * fraction : b;
}
/// The fraction at which Lerp gives the value; 0 when both ends are equal.
constexpr float InverseLerp(float a, float b, float value) { return a == b ? 0 : Clamp01((value - a) / (b - a)); }

constexpr float MoveTowards(float from, float to, float maxStep) {
  return Abs(to - from) <= maxStep ? to : from + Sign(to - from) * maxStep;
}

/// Halves go to the even neighbour.
inline float Round(float value) { return std::nearbyint(value); }
/// As whole numbers; what an int can't hold gives the nearest it can, and NaN gives 0.
int RoundToInt(float);
int FloorToInt(float);
int CeilToInt(float);

/// The value wrapped into 0 to length, without the length itself.
float Repeat(float value, float length);
/// The way from one angle to another, in degrees from -180 to 180.
float TurnBetween(float fromDegrees, float toDegrees);

/// Follows a target like a spring that never overshoots. The caller keeps the speed between calls.
float SmoothDamp(float from, float to, float& speed, float smoothTime, float seconds, float maxSpeed = 1e18f);

}  // namespace Engine
