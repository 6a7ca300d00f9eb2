#pragma once
#include "engine/math/Quat.h"
#include "engine/math/Vec4.h"

namespace Engine {

/// A 4 × 4 matrix for column vectors: `m * p` transforms p, and `a * b` applies b first. It is stored column by column,
/// as the GPU expects it. The last column is the translation. `m(row, column)` counts from 0.
struct Mat4 {
  Vec4 m_columns[4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};

  static constexpr Mat4 Zero() { return {{{}, {}, {}, {}}}; }
  /// Applies the scale first, then the rotation, then the translation.
  static Mat4 FromPose(Vec3 position, Quat rotation, Vec3 scale = Vec3::One);

  /// Projections for a camera that looks along -z, with a clip-space depth from -w (near) to w (far). `fieldOfView` is
  /// vertical, in degrees.
  static Mat4 Perspective(float fieldOfView, float aspect, float near, float far);
  static Mat4 PerspectiveOffCenter(float left, float right, float bottom, float top, float near, float far);
  static Mat4 Orthographic(float left, float right, float bottom, float top, float near, float far);

  constexpr float& operator()(int row, int column) { return m_columns[column][row]; }
  constexpr float operator()(int row, int column) const { return m_columns[column][row]; }

  /// TransformPoint applies the translation, TransformDirection doesn't.
  constexpr Vec3 TransformPoint(Vec3 p) const { return TransformDirection(p) + m_columns[3].Xyz(); }
  constexpr Vec3 TransformDirection(Vec3 d) const {
    return m_columns[0].Xyz() * d.x + m_columns[1].Xyz() * d.y + m_columns[2].Xyz() * d.z;
  }
  constexpr Vec4 Row(int row) const {
    return {m_columns[0][row], m_columns[1][row], m_columns[2][row], m_columns[3][row]};
  }
  Mat4 Transposed() const { return {{Row(0), Row(1), Row(2), Row(3)}}; }
  /// Returns a zero matrix if there is no inverse.
  Mat4 Inverse() const;
};

constexpr Vec4 operator*(const Mat4& m, Vec4 v) {
  return m.m_columns[0] * v.x + m.m_columns[1] * v.y + m.m_columns[2] * v.z + m.m_columns[3] * v.w;
}
constexpr Mat4 operator*(const Mat4& a, const Mat4& b) {
  return {{a * b.m_columns[0], a * b.m_columns[1], a * b.m_columns[2], a * b.m_columns[3]}};
}

}  // namespace Engine
