#include "engine/math/Mat4.h"

namespace Engine {

Mat4 Mat4::FromPose(Vec3 position, Quat rotation, Vec3 scale) {
  auto column = [](Vec3 v, float w) { return Vec4{v.x, v.y, v.z, w}; };
  return {{column(rotation * Vec3::Right * scale.x, 0), column(rotation * Vec3::Up * scale.y, 0),
           column(rotation * Vec3::Forward * scale.z, 0), column(position, 1)}};
}

Mat4 Mat4::Perspective(float fieldOfView, float aspect, float near, float far) {
  const float top = near * Tan(fieldOfView * (RadiansPerDegree / 2)), right = top * aspect;
  return PerspectiveOffCenter(-right, right, -top, top, near, far);
}

Mat4 Mat4::PerspectiveOffCenter(float left, float right, float bottom, float top, float near, float far) {
  const float width = right - left, height = top - bottom, depth = far - near;
  if (width == 0 || height == 0 || depth == 0) return Zero();
  return {{{2 * near / width, 0, 0, 0},
           {0, 2 * near / height, 0, 0},
           {(right + left) / width, (top + bottom) / height, -(far + near) / depth, -1},
           {0, 0, -2 * far * near / depth, 0}}};
}

Mat4 Mat4::Orthographic(float left, float right, float bottom, float top, float near, float far) {
  const float width = right - left, height = top - bottom, depth = far - near;
  if (width == 0 || height == 0 || depth == 0) return Zero();
  return {{{2 / width, 0, 0, 0},
           {0, 2 / height, 0, 0},
           {0, 0, -2 / depth, 0},
           {-(right + left) / width, -(top + bottom) / height, -(far + near) / depth, 1}}};
}

Mat4 Mat4::Inverse() const {
  // Computes the inverse from the 2 × 2 determinants of the upper two rows and of the lower two rows.
  double m[4][4];
  for (int row = 0; row < 4; ++row) {
    for (int column = 0; column < 4; ++column) m[row][column] = (*this)(row, column);
  }
  auto pair = [&](int row, int a, int b) { return m[row][a] * m[row + 1][b] - m[row][b] * m[row + 1][a]; };
  const double s0 = pair(0, 0, 1), s1 = pair(0, 0, 2), s2 = pair(0, 0, 3), s3 = pair(0, 1, 2), s4 = pair(0, 1, 3),
               s5 = pair(0, 2, 3);
  const double c0 = pair(2, 0, 1), c1 = pair(2, 0, 2), c2 = pair(2, 0, 3), c3 = pair(2, 1, 2), c4 = pair(2, 1, 3),
               c5 = pair(2, 2, 3);
  const double determinant = s0 * c5 - s1 * c4 + s2 * c3 + s3 * c2 - s4 * c1 + s5 * c0;
  if (determinant == 0) return Zero();

  const double adjoint[4][4] = {
      {m[1][1] * c5 - m[1][2] * c4 + m[1][3] * c3, -m[0][1] * c5 + m[0][2] * c4 - m[0][3] * c3,
       m[3][1] * s5 - m[3][2] * s4 + m[3][3] * s3, -m[2][1] * s5 + m[2][2] * s4 - m[2][3] * s3},
      {-m[1][0] * c5 + m[1][2] * c2 - m[1][3] * c1, m[0][0] * c5 - m[0][2] * c2 + m[0][3] * c1,
       -m[3][0] * s5 + m[3][2] * s2 - m[3][3] * s1, m[2][0] * s5 - m[2][2] * s2 + m[2][3] * s1},
      {m[1][0] * c4 - m[1][1] * c2 + m[1][3] * c0, -m[0][0] * c4 + m[0][1] * c2 - m[0][3] * c0,
       m[3][0] * s4 - m[3][1] * s2 + m[3][3] * s0, -m[2][0] * s4 + m[2][1] * s2 - m[2][3] * s0},
      {-m[1][0] * c3 + m[1][1] * c1 - m[1][2] * c0, m[0][0] * c3 - m[0][1] * c1 + m[0][2] * c0,
       -m[3][0] * s3 + m[3][1] * s1 - m[3][2] * s0, m[2][0] * s3 - m[2][1] * s1 + m[2][2] * s0}};
  Mat4 result;
  for (int row = 0; row < 4; ++row) {
    for (int column = 0; column < 4; ++column) {
      result(row, column) = float(adjoint[row][column] / determinant);
      if (!std::isfinite(result(row, column))) return Zero();
    }
  }
  return result;
}

}  // namespace Engine
