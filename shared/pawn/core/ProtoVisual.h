#pragma once
#include "engine/object/Node.h"
#include "shared/abilities/data/ColliderPart.h"

#include <array>

namespace Engine {
class Animator;
}

namespace Zanter {
using namespace Engine;

enum class POV : int32_t { FirstPerson, ThirdPerson, Count };

/// The visible body of a skater in one point of view, with references to the nodes that other code uses. Nodes that its
/// template doesn't contain are null.
struct ProtoVisual {
  static constexpr size_t ColliderPartCount = size_t(ColliderPart::Right_Foot) + 1;

  ProtoVisual() = default;
  explicit ProtoVisual(Ref<Node> root);

  /// Returns null for ColliderPart::Invalid.
  Ref<Node> GetBodyPartColliderTransform(ColliderPart part) const {
    return size_t(part) < ColliderPartCount ? m_ColliderPartTransforms[size_t(part)] : nullptr;
  }
  Ref<Node> m_Root;
  Ref<Animator> m_AnimController;
  Ref<Node> m_HeadTransform, m_LookAtEyesTransform;
  Ref<Node> m_SpineTransform, m_Spine1Transform, m_Spine2Transform;
  Ref<Node> m_RightForeArm, m_RightAnchor;
  Ref<Node> m_SwipePadPlaneTransform, m_SwipePadPlaneExtendTransform;
  /// Initial position of the swipe pad's pivot relative to its parent, as swipes move the pivot. Vec3::Up if there is
  /// no pad.
  Vec3 m_SwipePadAnchorInitLocalPosition = Vec3::Up;
  Ref<Node> m_ChainPlacementTransform;
  std::array<Ref<Node>, ColliderPartCount> m_ColliderPartTransforms;  // indexed by ColliderPart
  Ref<Node> m_LeftHandItem, m_RightHandItem;
};

}  // namespace Zanter
