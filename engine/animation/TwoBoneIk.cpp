#include "engine/animation/TwoBoneIk.h"

#include "engine/object/Node.h"

namespace Engine {
namespace {

/// Returns the angle between the sides a and b of a triangle, in degrees.
float AngleBetweenSides(float a, float b, float opposite) {
  return a * b > 0 ? Acos((a * a + b * b - opposite * opposite) / (2 * a * b)) * DegreesPerRadian : 0;
}

}  // namespace

void SolveTwoBoneIk(Node& end, Vec3 target, float straightBends) {
  Node* middle = end.Parent();
  Node* root = middle ? middle->Parent() : nullptr;
  if (!root || !target.IsFinite()) return;
  const Vec3 from = root->Position(), bend = middle->Position();
  const Vec3 upper = from - bend, lower = end.Position() - bend;

  const float angle = AngleBetweenSides(upper.Length(), lower.Length(), Distance(from, target));
  Vec3 axis = Cross(upper, lower).Normalized();
  if (axis == Vec3()) axis = middle->Right() * straightBends;
  middle->SetRotation(Quat::AngleAxis(angle - Angle(upper, lower), axis) * middle->Rotation());
  root->SetRotation(Quat::FromTo(end.Position() - from, target - from) * root->Rotation());
}

}  // namespace Engine
