#pragma once
#include "engine/math/Vec3.h"

namespace Engine {

/// A half-line from an origin in a direction.
struct Ray {
  Vec3 m_origin, m_direction = Vec3::Forward;

  /// `distance` is a multiple of the direction's length.
  constexpr Vec3 At(float distance) const { return m_origin + m_direction * distance; }
};

}  // namespace Engine
