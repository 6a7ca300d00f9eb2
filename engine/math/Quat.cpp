#include "engine/math/Quat.h"

namespace Engine {
namespace {

/// Converts a rotation matrix, given by its columns, to a quaternion.
Quat FromAxes(Vec3 right, Vec3 up, Vec3 forward) {
  // Computes the largest component first and derives the others from it, which avoids dividing by a small number.
  const float x = right.x, y = up.y, z = forward.z;
  Quat q;
  if (x + y + z > 0) {
    q = {up.z - forward.y, forward.x - right.z, right.y - up.x, 1 + x + y + z};
  } else if (x > y && x > z) {
    q = {1 + x - y - z, up.x + right.y, forward.x + right.z, up.z - forward.y};
  } else if (y > z) {
    q = {up.x + right.y, 1 - x + y - z, forward.y + up.z, forward.x - right.z};
  } else {
    q = {forward.x + right.z, forward.y + up.z, 1 - x - y + z, right.y - up.x};
  }
  return q.Normalized();
}

/// Returns any direction perpendicular to a unit vector.
Vec3 AnyAcross(Vec3 unit) { return Cross(unit, Abs(unit.x) < 0.7f ? Vec3::Right : Vec3::Up).Normalized(); }

}  // namespace

Quat Quat::Normalized() const {
  const float length = std::sqrt(Dot(*this, *this));
  return length > 1e-5f && length < 1e19f ? Quat{x / length, y / length, z / length, w / length} : Quat();
}

Quat Quat::AngleAxis(float degrees, Vec3 axis) {
  const float half = degrees * (RadiansPerDegree / 2);
  const Vec3 v = axis.Normalized() * Sin(half);
  return Quat{v.x, v.y, v.z, Cos(half)}.Normalized();
}

Quat Quat::FromEuler(Vec3 degrees) {
  const Vec3 half = degrees * (RadiansPerDegree / 2);
  const Quat aboutX{Sin(half.x), 0, 0, Cos(half.x)}, aboutY{0, Sin(half.y), 0, Cos(half.y)},
      aboutZ{0, 0, Sin(half.z), Cos(half.z)};
  return aboutY * aboutX * aboutZ;
}

Vec3 Quat::ToEuler() const {
  const Quat q = Normalized();
  const Vec3 right = q * Vec3::Right, up = q * Vec3::Up, forward = q * Vec3::Forward;
  const float level = std::sqrt(right.y * right.y + up.y * up.y);
  Vec3 radians{Atan2(-forward.y, level), Atan2(forward.x, forward.z), Atan2(right.y, up.y)};
  if (level < 3e-4f) {  // looks straight up or down, where yaw and roll are the same rotation: use only yaw
    radians.y = Atan2(-right.z, right.x);
    radians.z = 0;
  }
  const Vec3 degrees = radians * DegreesPerRadian;
  return {Repeat(degrees.x, 360), Repeat(degrees.y, 360), Repeat(degrees.z, 360)};
}

Quat Quat::LookRotation(Vec3 forward, Vec3 up) {
  const Vec3 front = forward.Normalized();
  if (front.SquaredLength() == 0) return {};
  const Vec3 right = Cross(up.Normalized(), front).Normalized();
  if (right.SquaredLength() == 0) return FromTo(Vec3::Forward, front);
  return FromAxes(right, Cross(front, right), front);
}

Quat Quat::FromTo(Vec3 from, Vec3 to) {
  const Vec3 a = from.Normalized(), b = to.Normalized();
  if (a.SquaredLength() == 0 || b.SquaredLength() == 0) return {};
  const Vec3 halfway = (a + b).Normalized();
  if (halfway.SquaredLength() == 0) {  // opposite directions: half a turn about any perpendicular axis
    const Vec3 axis = AnyAcross(a);
    return {axis.x, axis.y, axis.z, 0};
  }
  const Vec3 axis = Cross(a, halfway);
  return Quat{axis.x, axis.y, axis.z, Dot(a, halfway)}.Normalized();
}

float Angle(Quat a, Quat b) {
  const float dot = Dot(a, b);
  return dot > 0.999999f ? 0 : 2 * Acos(Min(Abs(dot), 1)) * DegreesPerRadian;
}

static Quat Sum(Quat a, float partA, Quat b, float partB) {
  return Quat{a.x * partA + b.x * partB, a.y * partA + b.y * partB, a.z * partA + b.z * partB,
              a.w * partA + b.w * partB}
      .Normalized();
}

Quat Lerp(Quat a, Quat b, float fraction) {
  fraction = Clamp01(fraction);
  return Sum(a, 1 - fraction, b, Dot(a, b) < 0 ? -fraction : fraction);
}

Quat Slerp(Quat a, Quat b, float fraction) {
  fraction = Clamp01(fraction);
  float dot = Dot(a, b), sign = 1;
  if (dot < 0) dot = -dot, sign = -1;
  float partA = 1 - fraction, partB = fraction;
  if (dot < 0.9995f) {  // otherwise linear interpolation is accurate enough, and the sine too small to divide by
    const float angle = Acos(dot), sine = Sin(angle);
    partA = Sin(partA * angle) / sine;
    partB = Sin(partB * angle) / sine;
  }
  return Sum(a, partA, b, partB * sign);
}

Quat FastSlerp(Quat a, Quat b, float fraction) {
  const float dot = Dot(a, b), gap = Abs(dot) - 1;
  if (gap < -0.3f) return Slerp(a, b, fraction);  // more than a quarter turn, for which the series has too few terms
  // Computes sin(t * angle) / sin(angle) as a power series of cos(angle) - 1.
  const auto share = [gap](float t) {
    float sum = 1;
    for (int k = 4; k > 0; --k) sum = 1 + (t * t - float(k * k)) * (gap * (1.0f / float(k * (2 * k + 1)))) * sum;
    return t * sum;
  };
  fraction = Clamp01(fraction);
  return Sum(a, share(1 - fraction), b, dot < 0 ? -share(fraction) : share(fraction));
}

Quat MoveTowards(Quat from, Quat to, float maxDegrees) {
  const float angle = Angle(from, to);
  return angle <= maxDegrees || angle == 0 ? to : Slerp(from, to, maxDegrees / angle);
}

}  // namespace Engine
