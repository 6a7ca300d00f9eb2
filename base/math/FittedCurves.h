#pragma once
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"

#include <array>
#include <span>
#include <vector>

namespace Zanter {
using namespace Engine;

/// Fits polynomials to points. A polynomial is a list of coefficients, lowest degree first.
class LeastSquaresPolynomialFit {
public:
  /// Returns the polynomial that fits best. Throws std::domain_error if the points don't determine a single one.
  static std::vector<double> FindPolynomialLeastSquaresFit(std::span<const Vec2> points, int degree);
  static double F(std::span<const double> coeffs, double x);
  static double ErrorSquared(std::span<const Vec2> points, std::span<const double> coeffs);

private:
  static std::vector<double> GaussianElimination(std::vector<std::vector<double>>& coeffs);
};

/// A smooth curve that is fitted to some points. Either x or y is the parameter, and the other two coordinates are
/// polynomials of it.
template <int Degree> class FittedCurve {
public:
  enum class Axis { X, Y };

  /// If there are only two points, adds some between them, because two points don't determine a curve.
  static FittedCurve Fit(std::vector<Vec3>& points, Axis interpolationAxis = Axis::X);

  Axis InterpAxis() const { return m_interpAxis; }
  /// Returns the first point of the curve for t = 0 and the last one for t = 1. Other values extend the curve.
  Vec3 Evaluate(float t) const;
  float Length() const;

private:
  std::array<float, Degree + 1> m_first{}, m_z{};
  float m_interpStart = 0, m_interpRange = 0;
  mutable float m_length = -1;  // negative until it is measured
  Axis m_interpAxis = Axis::X;
};

using QuadraticCurve = FittedCurve<2>;
using CubicCurve = FittedCurve<3>;

}  // namespace Zanter
