#pragma once
#include "engine/object/Node.h"

#include <cstdint>

namespace Zanter {
using namespace Engine;

/// Describes how a pawn turns in one tick. Headings are angles in radians, measured from the world's forward axis
/// towards its right axis.
struct MovementRotation {
  enum class RotationTypes : int32_t {
    None,
    AroundY,        // continuously
    AlignSight,     // towards m_AngularTargetAngle
    AlignToTarget,  // towards the target, offset by m_AngularTargetAngle
  };

  RotationTypes m_RotationType = RotationTypes::None;
  float m_AngularSpeed = 0;  // radians per second
  float m_AngularTargetAngle = 0;
  Ref<Node> m_TargetTransform;

  /// Returns the rotation for this tick in radians, positive to the right. It takes the shorter way and never
  /// overshoots.
  float GetGlobalAngularRotation(float deltaTime, const Node& transform) const;
};

}  // namespace Zanter
