#include "shared/input/InputUtils.h"

namespace Zanter {

Vec2 InputUtils::ClampInputToCardinalDirection(Vec2 input, float up, float right, float down, float left) {
  if (input.x == 0 && input.y == 0) return input;
  const float angle = SignedAngle(Vec2::Up, input);  // left is 90
  if (Abs(angle) < up) return {0, input.y};
  if (Abs(angle + 90) < right) return {input.x, 0};
  if (Abs(angle) > 180 - down) return {0, input.y};
  if (Abs(angle - 90) < left) return {input.x, 0};
  return input;
}

bool InputUtils::IsInputWithAngleThresholdOfReferenceVector(Vec2 input, Vec2 reference, float tolerance) {
  return input.SquaredLength() > 0 && Abs(SignedAngle(reference, input)) < tolerance;
}

}  // namespace Zanter
