#include "engine/math/Pose.h"

namespace Engine {

Pose RelativePose(const Pose& outer, const Pose& pose) {
  const auto inverse = [](float size) { return size == 0 ? 0 : 1 / size; };
  const Vec3 scale{inverse(outer.m_scale.x), inverse(outer.m_scale.y), inverse(outer.m_scale.z)};
  const Quat rotation = outer.m_rotation.Inverse();
  return {Scale(scale, rotation * (pose.m_position - outer.m_position)), rotation * pose.m_rotation,
          Scale(scale, pose.m_scale)};
}

}  // namespace Engine
