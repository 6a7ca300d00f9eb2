/*
 * Implements the helpers that need more than a constexpr body: joining the build's defines into
 * one text, turning a stick into a ground direction, making random letters, and moving a whole
 * node tree to a layer.
 */
#include "client/foundation/utils/Utils.h"

#include "engine/math/Random.h"
#include "engine/object/Node.h"

#include <random>

namespace Zanter {

std::string Utils::GetDefineString(std::string_view separator) {
  std::string text;
  for (const std::string_view define : Defines) {
    if (!text.empty()) text += separator;
    text += define;
  }
  return text;
}

Vec2 Utils::CamRelativeStickDirection(Vec2 stickInput, Vec3 camForward, Vec3 camRight) {
  // Dropping the height before normalizing keeps the direction at full length when the camera
  // looks steeply down.
  const Vec2 forward = Vec2{camForward.x, camForward.z}.Normalized();
  const Vec2 right = Vec2{camRight.x, camRight.z}.Normalized();
  // A stick at (1, 1) would give a length of about 1.41.
  return ClampLength(stickInput.x * right + stickInput.y * forward, 1);
}

std::string Utils::CreateRandomString(int size, bool lowerCase) {
  Random random(std::random_device{}());
  std::string text;
  for (int i = 0; i < size; ++i) text += char((lowerCase ? 'a' : 'A') + random.Int(0, 26));
  return text;
}

void Utils::UpdateLayerRecursively(Node& node, int layer) {
  node.SetLayer(layer);
  for (const auto& child : node.Children()) UpdateLayerRecursively(*child, layer);
}

}  // namespace Zanter
