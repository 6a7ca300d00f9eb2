#pragma once
#include "engine/math/Vec2.h"

namespace Zanter {
using namespace Engine;

/// Angles of sticks. Both ends of a match compute with them.
class InputUtils {
public:
  /// Puts a stick that nearly points up, right, down or left onto that axis. The tolerances are in degrees.
  static Vec2 ClampInputToCardinalDirection(Vec2 input, float up, float right, float down, float left);
  /// False for a stick that was let go.
  static bool IsInputWithAngleThresholdOfReferenceVector(Vec2 input, Vec2 reference, float tolerance);
};

}  // namespace Zanter
