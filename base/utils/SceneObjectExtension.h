#pragma once
#include "engine/object/Node.h"

namespace Engine {
class Camera;
}

namespace Zanter {
using namespace Engine;

/// Functions that nodes don't have themselves. To search for components, use Node::Find and FindAll.
struct SceneObjectExtension {
  template <class T> static Ref<T> AddComponentIfNone(Node& node) {
    const Ref<T> found = node.Find<T>();
    return found ? found : Ref<T>(node.Add<T>());
  }
  /// Destroys all components of this class immediately, not at the end of the frame.
  template <class T> static void RemoveComponentsIfExists(Node& node) {
    for (const Ref<T>& component : node.FindAll<T>(In::Self)) DestroyNow(component);
  }
};

struct TransformExtensions {
  /// Returns whether the camera may see a box around the node that is as large as the node's local scale.
  static bool IsVisibleFrom(const Node& transform, const Camera& camera);
};

struct TransformPlus {
  /// Places the target relative to `toPivot` in the same way as the followed node is placed relative to `fromPivot`.
  static void FollowTransform(const Node& objToFollow, Node& target, const Node& fromPivot, const Node& toPivot);
  /// Does the same, then moves the target around `toPivot` by `orbitRotationOffset`, gives it the rotation of the
  /// followed node, and rotates it about its own axes by `localRotationOffset`, in degrees.
  static void FollowTransform(const Node& objToFollow, Node& target, const Node& fromPivot, const Node& toPivot,
                              Quat orbitRotationOffset, Vec3 localRotationOffset);
};

}  // namespace Zanter
