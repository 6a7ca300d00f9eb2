#pragma once
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"

#include <array>
#include <span>
#include <vector>

namespace Zanter {
using namespace Engine;

/// Polynomials are lists of coefficients, the lowest degree first.
class LeastSquaresPolynomialFit {
public:
  /// Throws std::domain_error when the points don't settle one polynomial.
  static std::vector<double> FindPolynomialLeastSquaresFit(std::span<const Vec2> points, int degree);
  static double F(std::span<const double> coeffs, double x);
  static double ErrorSquared(std::span<const Vec2> points, std::span<const double> coeffs);

private:
  static std::vector<double> GaussianElimination(std::vector<std::vector<double>>& coeffs);
};

/// A smooth curve near some points: x or y drives it, and the other two coordinates are polynomials of that one.
template <int Degree> class FittedCurve {
public:
  enum class Axis { X, Y };

  /// A list of two points gets more between them, as two don't settle a curve.
  static FittedCurve Fit(std::vector<Vec3>& points, Axis interpolationAxis = Axis::X);

  Axis InterpAxis() const { return m_interpAxis; }
  /// At the first point with 0, at the last with 1, and beyond them outside of that.
  Vec3 Evaluate(float t) const;
  float Length() const;

private:
  std::array<float, Degree + 1> m_first{}, m_z{};
  float m_interpStart = 0, m_interpRange = 0;
  mutable float m_length = -1;  // not yet measured
  Axis m_interpAxis = Axis::X;
};

using QuadraticCurve = FittedCurve<2>;
using CubicCurve = FittedCurve<3>;

}  // namespace Zanter
