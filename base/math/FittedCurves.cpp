#include "base/math/FittedCurves.h"

#include <algorithm>
#include <stdexcept>

namespace Zanter {

std::vector<double> LeastSquaresPolynomialFit::FindPolynomialLeastSquaresFit(std::span<const Vec2> points, int degree) {
  const size_t n = size_t(degree) + 1;
  std::vector equations(n, std::vector<double>(n + 1));
  for (const Vec2 point : points) {
    for (size_t i = 0; i < n; ++i) {
      for (size_t j = 0; j < n; ++j) equations[i][j] += std::pow(double(point.x), double(i + j));
      equations[i][n] += std::pow(double(point.x), double(i)) * double(point.y);
    }
  }
  return GaussianElimination(equations);
}

double LeastSquaresPolynomialFit::F(std::span<const double> coeffs, double x) {
  double sum = 0, power = 1;
  for (const double coefficient : coeffs) {
    sum += coefficient * power;
    power *= x;
  }
  return sum;
}

double LeastSquaresPolynomialFit::ErrorSquared(std::span<const Vec2> points, std::span<const double> coeffs) {
  double sum = 0;
  for (const Vec2 point : points) sum += std::pow(double(point.y) - F(coeffs, double(point.x)), 2);
  return sum;
}

std::vector<double> LeastSquaresPolynomialFit::GaussianElimination(std::vector<std::vector<double>>& coeffs) {
  for (size_t i = 0; i < coeffs.size(); ++i) {
    const auto usable =
        std::find_if(coeffs.begin() + ptrdiff_t(i), coeffs.end(), [&](const auto& row) { return row[i] != 0; });
    if (usable == coeffs.end()) throw std::domain_error("There is no unique solution for these points.");
    std::vector<double>& pivotRow = coeffs[i];
    pivotRow.swap(*usable);
    const double pivot = pivotRow[i];
    for (double& entry : pivotRow) entry /= pivot;
    for (std::vector<double>& row : coeffs) {
      if (&row == &pivotRow) continue;
      const double factor = row[i];
      for (size_t j = 0; j < row.size(); ++j) row[j] -= factor * pivotRow[j];
    }
  }
  std::vector<double> solution;
  for (const std::vector<double>& row : coeffs) solution.push_back(row.back());
  return solution;
}

template <int Degree> FittedCurve<Degree> FittedCurve<Degree>::Fit(std::vector<Vec3>& points, Axis interpolationAxis) {
  if (points.size() == 2) {
    for (const float part : Degree == 3 ? std::vector{0.75f, 0.5f, 0.25f} : std::vector{0.5f}) {
      points.insert(points.begin() + 1, points[0] + (points[1] - points[0]) * part);
    }
  }
  const int driving = int(interpolationAxis);
  const auto fit = [&](int axis, auto& coefficients) {
    std::vector<Vec2> flat;
    for (const Vec3 point : points) flat.push_back({point[driving], point[axis]});
    std::ranges::transform(LeastSquaresPolynomialFit::FindPolynomialLeastSquaresFit(flat, Degree), coefficients.begin(),
                           [](double coefficient) { return float(coefficient); });
  };
  FittedCurve curve;
  fit(1 - driving, curve.m_first);
  fit(2, curve.m_z);
  curve.m_interpStart = points.front()[driving];
  curve.m_interpRange = points.back()[driving] - curve.m_interpStart;
  curve.m_interpAxis = interpolationAxis;
  return curve;
}

template <int Degree> Vec3 FittedCurve<Degree>::Evaluate(float t) const {
  const float u = m_interpStart + m_interpRange * t;
  float w = 0, z = 0;
  for (size_t i = Degree + 1; i-- > 0;) {
    w = w * u + m_first[i];
    z = z * u + m_z[i];
  }
  return m_interpAxis == Axis::X ? Vec3{u, w, z} : Vec3{w, u, z};
}

template <int Degree> float FittedCurve<Degree>::Length() const {
  if (m_length >= 0) return m_length;
  m_length = 0;
  for (int i = 1; i <= 100; ++i) m_length += Distance(Evaluate(float(i) / 100), Evaluate(float(i - 1) / 100));
  return m_length;
}

template class FittedCurve<2>;
template class FittedCurve<3>;

}  // namespace Zanter
