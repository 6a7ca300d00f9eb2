#pragma once
#include "engine/object/Node.h"

#include <cstdint>

namespace Zanter {
using namespace Engine;

/// How a pawn is to turn in one tick. Headings are in radians, from the world's forward to its right.
struct MovementRotation {
  enum class RotationTypes : int32_t {
    None,
    AroundY,        // on and on
    AlignSight,     // to a heading
    AlignToTarget,  // to a heading beside a target
  };

  RotationTypes m_RotationType = RotationTypes::None;
  float m_AngularSpeed = 0;  // radians per second
  float m_AngularTargetAngle = 0;
  Ref<Node> m_TargetTransform;

  /// The turn of this tick, in radians, positive to the right. It goes the shorter way and never too far.
  float GetGlobalAngularRotation(float deltaTime, const Node& transform) const;
};

}  // namespace Zanter
