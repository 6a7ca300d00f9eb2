/*
 * Finds the nodes of a body by their names in its template, once at construction, so that other
 * code can use the stored references. Renaming a node in a template therefore leaves its reference
 * null.
 */
#include "shared/pawn/core/ProtoVisual.h"

#include "base/utils/TransformDeepChildExtension.h"
#include "engine/animation/Animator.h"
#include "engine/type/Enum.h"

#include <string>

namespace Zanter {
namespace {

auto BuildColliderPartsTransformList(Node& rootVisual) {
  std::array<Ref<Node>, ProtoVisual::ColliderPartCount> transforms;
  for (size_t i = 0; i < transforms.size(); ++i) {
    // The index is the value of the ColliderPart, on which GetBodyPartColliderTransform relies.
    // Right_Foot, the last part, is searched as "B_Right_Foot".
    transforms[i] = TransformDeepChildExtension::FindDeepChild(rootVisual, "B_" + std::string(NameOf(ColliderPart(i))));
  }
  return transforms;
}

}  // namespace

ProtoVisual::ProtoVisual(Ref<Node> root) : m_Root(root) {
  static constexpr struct {
    Ref<Node> ProtoVisual::*m_member;
    std::string_view m_name;
  } NodeNames[] = {
      {&ProtoVisual::m_HeadTransform, "B_Head"},
      {&ProtoVisual::m_LookAtEyesTransform, "LA_Eyes"},
      {&ProtoVisual::m_SpineTransform, "B_Spine"},
      {&ProtoVisual::m_Spine1Transform, "B_Spine1"},
      {&ProtoVisual::m_Spine2Transform, "B_Spine2"},
      {&ProtoVisual::m_RightForeArm, "B_Right_ForeArm"},
      {&ProtoVisual::m_RightAnchor, "RightAnchor"},
      {&ProtoVisual::m_SwipePadPlaneTransform, "SwipePadPlane"},
      {&ProtoVisual::m_SwipePadPlaneExtendTransform, "SwipePadPlaneExtend"},
      {&ProtoVisual::m_ChainPlacementTransform, "B_Chain_Placement"},
  };
  // Without a root all references stay null, and the swipe pad's position keeps its default.
  if (!root) return;
  m_AnimController = root->Find<Animator>(In::Children);
  for (const auto& [member, name] : NodeNames) this->*member = TransformDeepChildExtension::FindDeepChild(*root, name);
  if (m_SwipePadPlaneTransform) {
    // The pivot is the parent of the pad's plane, so its position is read rather than the plane's
    // own.
    m_SwipePadAnchorInitLocalPosition = m_SwipePadPlaneTransform->Parent()->LocalPose().m_position;
  }
  m_ColliderPartTransforms = BuildColliderPartsTransformList(*root);
}

}  // namespace Zanter
