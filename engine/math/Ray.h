#pragma once
#include "engine/math/Vec3.h"

namespace Engine {

/// Where something starts and where it goes.
struct Ray {
  Vec3 m_origin, m_direction = Vec3::Forward;

  /// `distance` counts in lengths of the direction.
  constexpr Vec3 At(float distance) const { return m_origin + m_direction * distance; }
};

}  // namespace Engine
