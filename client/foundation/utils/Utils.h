#pragma once
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"

#include <array>
#include <string>
#include <string_view>

namespace Engine {
class Node;
}

namespace Zanter {

using namespace Engine;

enum class GameBuildTarget { Debug, Release, Retail, Editor };

/// What this build is, and small helpers for everybody.
class Utils {
public:
#ifdef RETAIL
  static constexpr bool IsInRetail = true;
#else
  static constexpr bool IsInRetail = false;
#endif
  static constexpr GameBuildTarget GetTarget() { return IsInRetail ? GameBuildTarget::Retail : GameBuildTarget::Debug; }
  /// Game servers compare these texts, so they are the same in all builds.
  static constexpr std::array<std::string_view, 4> Defines = {"MORVANE_RETAIL", "VEZIZ_NO_ALLOC", "ENABLE_VANTREL",
                                                              "LOOMARK_PERFORMANCEMODE"};
  static std::string GetDefineString(std::string_view separator = ";");

  /// Where a stick points on the ground, (x, z) in the world, as seen through a camera. Its length is at most 1.
  static Vec2 CamRelativeStickDirection(Vec2 stickInput, Vec3 camForward, Vec3 camRight);

  /// Steps through a list; at its end to the other end, or nowhere.
  static constexpr int GetNextIndexInlist(int listCount, int currentIndex, bool looping = true) {
    if (currentIndex < listCount - 1) return currentIndex + 1;
    return looping ? 0 : listCount - 1;
  }
  static constexpr int GetPreviousIndexInlist(int listCount, int currentIndex, bool looping = true) {
    if (currentIndex > 0) return currentIndex - 1;
    return looping ? listCount - 1 : 0;
  }

  /// Letters from A to Z, or a to z. Not for secrets.
  static std::string CreateRandomString(int size, bool lowerCase);

  /// Of the whole tree.
  static void UpdateLayerRecursively(Node& node, int layer);
};

}  // namespace Zanter
