#pragma once
#include "engine/math/Mat4.h"

namespace Engine {

/// Position, rotation and scale.
struct Pose {
  Vec3 m_position;
  Quat m_rotation;
  Vec3 m_scale = Vec3::One;

  Vec3 TransformPoint(Vec3 p) const { return m_position + m_rotation * Scale(m_scale, p); }
  Mat4 Matrix() const { return Mat4::FromPose(m_position, m_rotation, m_scale); }
  bool IsFinite() const { return m_position.IsFinite() && m_rotation.IsFinite() && m_scale.IsFinite(); }
};

/// Combines a pose with that of its parent. Scales are multiplied axis by axis, so a rotated child of a parent with
/// uneven scale isn't skewed.
inline Pose operator*(const Pose& outer, const Pose& inner) {
  return {outer.TransformPoint(inner.m_position), outer.m_rotation * inner.m_rotation,
          Scale(outer.m_scale, inner.m_scale)};
}
/// Converts a pose in world space to a pose relative to `outer`. Where the scale of `outer` is 0, so is the result.
Pose RelativePose(const Pose& outer, const Pose& pose);

}  // namespace Engine
