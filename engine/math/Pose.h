#pragma once
#include "engine/math/Mat4.h"

namespace Engine {

/// Where something is, how it is turned, and its size.
struct Pose {
  Vec3 m_position;
  Quat m_rotation;
  Vec3 m_scale = Vec3::One;

  Vec3 Point(Vec3 p) const { return m_position + m_rotation * Scale(m_scale, p); }
  Mat4 Matrix() const { return Mat4::FromPose(m_position, m_rotation, m_scale); }
  bool IsFinite() const { return m_position.IsFinite() && m_rotation.IsFinite() && m_scale.IsFinite(); }
};

/// A pose within another. A turned child of an unevenly scaled parent isn't skewed: scales multiply axis by axis.
inline Pose operator*(const Pose& outer, const Pose& inner) {
  return {outer.Point(inner.m_position), outer.m_rotation * inner.m_rotation, Scale(outer.m_scale, inner.m_scale)};
}
/// The pose that gives `whole` within `outer`. An axis without size keeps 0.
Pose Within(const Pose& outer, const Pose& whole);

}  // namespace Engine
