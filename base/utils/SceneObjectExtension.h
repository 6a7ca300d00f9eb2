#pragma once
#include "engine/object/Node.h"

namespace Engine {
class Camera;
}

namespace Zanter {
using namespace Engine;

/// What nodes don't offer themselves. Components are searched for with Node::Find and FindAll.
struct SceneObjectExtension {
  template <class T> static Ref<T> AddComponentIfNone(Node& node) {
    const Ref<T> found = node.Find<T>();
    return found ? found : Ref<T>(node.Add<T>());
  }
  /// At once, not at the end of the frame.
  template <class T> static void RemoveComponentsIfExists(Node& node) {
    for (const Ref<T>& component : node.FindAll<T>(In::Self)) DestroyNow(component);
  }
};

struct TransformExtensions {
  /// Whether the camera may see a box around the node that is as large as its local scale.
  static bool IsVisibleFrom(const Node& transform, const Camera& camera);
};

struct TransformPlus {
  /// Puts the target where it lies to `toPivot` as the followed node lies to `fromPivot`.
  static void FollowTransform(const Node& objToFollow, Node& target, const Node& fromPivot, const Node& toPivot);
  /// Then swings it about `toPivot`, turns it like the followed node, and further about its own axes, in degrees.
  static void FollowTransform(const Node& objToFollow, Node& target, const Node& fromPivot, const Node& toPivot,
                              Quat orbitRotationOffset, Vec3 localRotationOffset);
};

}  // namespace Zanter
