#include "engine/math/Math.h"

#include <algorithm>
#include <limits>

namespace Engine {
namespace {

// All functions compute in double precision with basic operations only, and round once at the end.
constexpr double HalfPi = 1.57079632679489662;

/// An angle, split into quarter turns and a remainder of at most an eighth of a turn.
struct ReducedAngle {
  int m_quarter;
  double m_rest;
};
ReducedAngle Split(double angle) {
  angle = std::fmod(angle, 4 * HalfPi);
  const double quarters = std::nearbyint(angle / HalfPi);
  return {int(quarters) & 3, angle - quarters * HalfPi};
}

double SineOfRest(double x) {
  const double s = x * x;
  return x * (1 + s * (-1.0 / 6 + s * (1.0 / 120 + s * (-1.0 / 5040 + s * (1.0 / 362880 + s * (-1.0 / 39916800))))));
}
double CosineOfRest(double x) {
  const double s = x * x;
  return 1 +
         s * (-1.0 / 2 + s * (1.0 / 24 + s * (-1.0 / 720 + s * (1.0 / 40320 + s * (-1.0 / 3628800 + s / 479001600)))));
}

double Sine(ReducedAngle angle) {
  const double value = angle.m_quarter & 1 ? CosineOfRest(angle.m_rest) : SineOfRest(angle.m_rest);
  return angle.m_quarter & 2 ? -value : value;
}
double Cosine(ReducedAngle angle) { return Sine({(angle.m_quarter + 1) & 3, angle.m_rest}); }

/// Returns the arc tangent of x from 0 to 1. The polynomial is accurate up to tan(22.5°). Larger values are rotated by
/// -45° first.
double ArcTangentOfFraction(double x) {
  const bool above = x > 0.41421356;
  const double z = above ? (x - 1) / (x + 1) : x, s = z * z;
  constexpr double fit[] = {-0.03765501020554683, 0.06974191690784973, -0.08992551419528384, 0.11103456723543395,
                            -0.14285386541538836, 0.19999993053146312, -0.3333333327691638,  0.9999999999992445};
  double sum = 0;
  for (double c : fit) sum = sum * s + c;
  return z * sum + (above ? HalfPi / 2 : 0);
}

double ArcTangent(double y, double x) {
  const double width = std::abs(x), height = std::abs(y);
  if (width == 0 && height == 0) return 0;
  double angle = height > width ? HalfPi - ArcTangentOfFraction(width / height) : ArcTangentOfFraction(height / width);
  if (x < 0) angle = 2 * HalfPi - angle;
  return y < 0 ? -angle : angle;
}

int ToInt(float value) {
  constexpr int min = std::numeric_limits<int>::min(), max = std::numeric_limits<int>::max();
  if (!(value == value)) return 0;
  return value >= 2147483648.0f ? max : value < -2147483648.0f ? min : int(value);
}

}  // namespace

float Sin(float x) { return float(Sine(Split(x))); }
float Cos(float x) { return float(Cosine(Split(x))); }
float Tan(float x) {
  const ReducedAngle angle = Split(x);
  return float(Sine(angle) / Cosine(angle));  // no float is so close to a quarter turn that the result is infinite
}
float Asin(float x) {
  const double sine = Clamp(x, -1, 1);
  return float(ArcTangent(sine, std::sqrt((1 - sine) * (1 + sine))));
}
float Acos(float x) {
  const double cosine = Clamp(x, -1, 1);
  return float(ArcTangent(std::sqrt((1 - cosine) * (1 + cosine)), cosine));
}
float Atan2(float y, float x) { return float(ArcTangent(y, x)); }

int RoundToInt(float value) { return ToInt(std::nearbyint(value)); }
int FloorToInt(float value) { return ToInt(std::floor(value)); }
int CeilToInt(float value) { return ToInt(std::ceil(value)); }

float Repeat(float value, float length) {
  if (!(length > 0)) return 0;
  float rest = std::fmod(value, length);
  if (rest < 0) rest += length;
  return rest < length ? rest : 0;  // a tiny negative remainder is rounded up to `length`
}

float DeltaAngle(float from, float to) {
  const float turn = Repeat(Repeat(to, 360) - Repeat(from, 360), 360);
  return turn > 180 ? turn - 360 : turn;
}

float SmoothDamp(float from, float to, float& velocity, float smoothTime, float seconds, float maxSpeed) {
  if (!(seconds > 0)) return from;
  const double time = Max(smoothTime, 0.0001f), rate = 2 / time, x = rate * seconds;
  const double decay = 1 / (1 + x + 0.48 * x * x + 0.235 * x * x * x);  // approximates e^-x
  const double maxOffset = Max(maxSpeed, 0) * time, offset = std::clamp(double(from) - to, -maxOffset, maxOffset);
  const double push = (velocity + rate * offset) * seconds;
  const double next = from - offset + (offset + push) * decay;
  if ((double(to) - from) * (next - to) > 0) {  // overshot the target
    velocity = 0;
    return to;
  }
  velocity = float((velocity - rate * push) * decay);
  return float(next);
}

}  // namespace Engine
