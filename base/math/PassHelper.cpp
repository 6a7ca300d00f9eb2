#include "base/math/PassHelper.h"

#include <array>
#include <cmath>
#include <limits>
#include <numbers>

namespace Zanter {
namespace {

constexpr double NoRoot = std::numeric_limits<double>::quiet_NaN();

/// Returns the square root. Values near zero count as 0, because they may be negative through rounding. Other negative
/// numbers return NaN.
double RootOrZero(double value) { return PassHelper::IsZero(value) ? 0 : std::sqrt(value); }

/// Finds the real roots of y⁴ + p·y² + q·y + r with Ferrari's method, which splits it into two quadratics.
int SolveDepressedQuartic(double p, double q, double r, std::array<double, 4>& y) {
  if (PassHelper::IsZero(r)) {
    const int count = PassHelper::SolveCubic(1, 0, p, q, y[0], y[1], y[2]);
    y[size_t(count)] = 0;
    return count + 1;
  }
  double z, other, third;
  PassHelper::SolveCubic(1, -p / 2, -r, r * p / 2 - q * q / 8, z, other, third);
  // Only the largest root always leads to a solution. If there is a double root, it is in `other`.
  z = std::fmax(z, other);
  double u = RootOrZero(z * z - r), v = RootOrZero(2 * z - p);
  // 2·u·v = |q|. The smaller factor is a difference of large numbers and therefore inaccurate, so it is calculated from
  // the other one.
  if (u > v || std::isnan(v)) {
    v = std::abs(q) / (2 * u);
  } else if (v > 0) {
    u = std::abs(q) / (2 * v);
  }
  if (!std::isfinite(u + v)) return 0;
  if (q < 0) v = -v;
  const auto count = size_t(PassHelper::SolveQuadric(1, v, z - u, y[0], y[1]));
  return int(count) + PassHelper::SolveQuadric(1, -v, z + u, y[count], y[count + 1]);
}

}  // namespace

int PassHelper::SolveQuadric(double c0, double c1, double c2, double& s0, double& s1) {
  s0 = s1 = NoRoot;
  const double p = c1 / (2 * c0), discriminant = p * p - c2 / c0;
  if (IsZero(discriminant)) {
    s0 = -p;
    return 1;
  }
  if (!(discriminant > 0)) return 0;
  s0 = std::sqrt(discriminant) - p;
  s1 = -std::sqrt(discriminant) - p;
  return 2;
}

int PassHelper::SolveCubic(double c0, double c1, double c2, double c3, double& s0, double& s1, double& s2) {
  s0 = s1 = s2 = NoRoot;
  // Substituting x = y - a/3 gives y³ + 3p·y + 2q.
  const double a = c1 / c0, b = c2 / c0, c = c3 / c0, shift = a / 3;
  const double p = (b - a * a / 3) / 3, q = (2.0 / 27 * a * a * a - a * b / 3 + c) / 2;
  const double discriminant = q * q + p * p * p;
  if (IsZero(discriminant)) {
    const double u = IsZero(q) ? 0 : std::cbrt(-q);
    s0 = 2 * u - shift;
    if (IsZero(q)) return 1;
    s1 = -u - shift;
    return 2;
  }
  if (discriminant < 0) {
    const double cosine = std::fmax(-1, std::fmin(1, -q / std::sqrt(-p * p * p)));
    const double angle = std::acos(cosine) / 3, radius = 2 * std::sqrt(-p);
    s0 = radius * std::cos(angle) - shift;
    s1 = -radius * std::cos(angle + std::numbers::pi / 3) - shift;
    s2 = -radius * std::cos(angle - std::numbers::pi / 3) - shift;
    return 3;
  }
  s0 = std::cbrt(std::sqrt(discriminant) - q) - std::cbrt(std::sqrt(discriminant) + q) - shift;
  return 1;
}

int PassHelper::SolveQuartic(double c0, double c1, double c2, double c3, double c4, double& s0, double& s1, double& s2,
                             double& s3) {
  const double a = c1 / c0, b = c2 / c0, c = c3 / c0, d = c4 / c0, shift = a / 4;
  std::array<double, 4> y = {NoRoot, NoRoot, NoRoot, NoRoot};
  const int count = SolveDepressedQuartic(-3.0 / 8 * a * a + b, a * a * a / 8 - a * b / 2 + c,
                                          -3.0 / 256 * a * a * a * a + a * a * b / 16 - a * c / 4 + d, y);
  s0 = y[0] - shift;
  s1 = y[1] - shift;
  s2 = y[2] - shift;
  s3 = y[3] - shift;
  return count;
}

/// With the launch velocity v, the target is hit when v·t = offset + velocity·t + (0, g/2·t², 0). The length of v is
/// given.
bool PassHelper::solve_ballistic_arc(Engine::Vec3 proj_pos, double proj_speed, Engine::Vec3 target_pos,
                                     Engine::Vec3 target_velocity, double gravity, Engine::Vec3& s0, double& time) {
  const Engine::Vec3 offset = target_pos - proj_pos;
  const double h = offset.x, k = offset.y, j = offset.z, p = target_velocity.x, q = target_velocity.y,
               r = target_velocity.z;
  std::array<double, 4> times;
  SolveQuartic(gravity * gravity / 4, gravity * q, p * p + q * q + r * r + gravity * k - proj_speed * proj_speed,
               2 * (h * p + k * q + j * r), h * h + k * k + j * j, times[0], times[1], times[2], times[3]);
  s0 = {};
  time = 0;
  for (const double t : times) {
    if (t > 0 && (time == 0 || t < time)) time = t;
  }
  if (time == 0) return false;
  s0 = {float(h / time + p), float(k / time + q + gravity / 2 * time), float(j / time + r)};
  return true;
}

}  // namespace Zanter
