#pragma once
#include "engine/object/Node.h"

#include <optional>
#include <span>
#include <vector>

namespace Zanter {
using namespace Engine;

/// Copies the pose or the animator parameters of one model to another.
struct AnimationUtils {
  struct TransformPair {
    Ref<Node> m_Transform1, m_Transform2;
  };

  /// Pairs each bone of the first actor with the bone of the same name in the second one, or with itself if there is
  /// none. Returns nullopt if either actor has no "B_Root".
  static std::optional<std::vector<TransformPair>> CacheHierarchyTransforms(const Ref<Node>& actor1,
                                                                            const Ref<Node>& actor2);
  static void SyncHierarchyTransforms(std::span<const TransformPair> pairs, bool isFirstToSecond);
  /// Copies the parameters that both animators have, except triggers, and the position and rotation of the node.
  static void SynchAnimators(const Node& source, const Node& destination);
};

}  // namespace Zanter
