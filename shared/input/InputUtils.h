#pragma once
#include "engine/math/Vec2.h"

namespace Zanter {
using namespace Engine;

/// Calculations with the angles of sticks, used by client and server.
class InputUtils {
public:
  /// Moves a stick that points almost exactly up, right, down or left onto that axis. The tolerances are in degrees.
  static Vec2 ClampInputToCardinalDirection(Vec2 input, float up, float right, float down, float left);
  /// Returns whether the stick points in the reference direction. `tolerance` is in degrees. False if the stick is
  /// centred.
  static bool IsInputWithAngleThresholdOfReferenceVector(Vec2 input, Vec2 reference, float tolerance);
};

}  // namespace Zanter
