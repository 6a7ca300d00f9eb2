/*
 * Builds the bodies in which a pawn is seen, one for each point of view, and decides which of them
 * shows. InitializeForPOV makes a body and leaves it hidden; SwitchVisualForPOV then brings it out
 * in the pose of the one before. The bodies stand beside m_Character in the node tree and not
 * below it, so they don't follow it by themselves, and PlaceBodies has to move both.
 */
#include "client/pawn/ProtoBlackboard.h"

#include "client/customization/CustomizationUtilities.h"
#include "client/foundation/utils/TransformDeepChildExtension.h"
#include "client/pawn/PawnDescriptor.h"
#include "client/startup/logging/Logs.h"
#include "engine/render/Drawable.h"
#include "engine/type/Enum.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

/// Puts an item into a hand. None when there is no such item, or no such hand.
Ref<Node> Hold(const ProtoVisual& visual, const Ref<Node>& item, HandReferenceTarget hand, std::string_view side,
               const PawnDescriptor& descriptor) {
  // The bone is looked up before the item is tested, so a wrong bone name is logged even for a
  // hand that holds nothing.
  const Ref<Node> bone = TransformDeepChildExtension::FindDeepChild(*visual.m_Root, NameOf(hand));
  if (!bone) {
    Logs::LogError(Logs::Cat::CCC, "ProtoBlackboard - Cannot find {0} Anchor Bone {1}", side, descriptor.m_DisplayName);
    return {};
  }
  if (!item) return {};
  return bone->GetWorld()->Instantiate(item, {.m_parent = bone, .m_pose = bone->WorldPose()});
}

void Equip(ProtoVisual& visual, const PawnDescriptor& descriptor, std::string_view skin, uint8_t team) {
  visual.m_LeftHandItem = Hold(visual, descriptor.m_LeftHandItem, descriptor.m_LeftHandTarget, "Left", descriptor);
  visual.m_RightHandItem = Hold(visual, descriptor.m_RightHandItem, descriptor.m_RightHandTarget, "Right", descriptor);
  for (const Ref<Node>& item : {visual.m_LeftHandItem, visual.m_RightHandItem}) {
    if (item) CustomizationUtilities::ApplyTeamColor(*item, team);
  }
  // Gets both hands at once, and either may be empty.
  CustomizationUtilities::ApplyWeaponSkin(visual.m_LeftHandItem, visual.m_RightHandItem, descriptor, skin);
}

}  // namespace

void ProtoBlackboard::InitializeForPOV(POV pov, const PawnDescriptor& descriptor) {
  const bool isFirst = pov == POV::FirstPerson;
  const Ref<Node>& original = isFirst ? descriptor.m_FirstPersonVisualTemplate : descriptor.m_ThirdPersonVisualTemplate;
  Ref<Node> root;
  if (original) {
    root = m_Character->GetWorld()->Instantiate(
        original, {.m_parent = m_Character->Parent(), .m_pose = m_Character->WorldPose()});
  }
  // One test for a missing template and for a failed copy. It returns before the old body is
  // destroyed, so a failure leaves that one in use.
  if (!root) {
    return Logs::LogError(Logs::Cat::GAMEPLAY,
                          "ProtoBlackboard - The provided {0} person visual template is not valid for {1}",
                          isFirst ? "first" : "third", descriptor.m_DisplayName);
  }
  // Done while the body carries no items yet; Equip gives those their colour and skin.
  CustomizationUtilities::ApplySkin(*root, descriptor, m_SelectedSkin);
  CustomizationUtilities::ApplyTeamColor(*root, m_TeamId);

  ProtoVisual& visual = m_Visuals[size_t(pov)];
  // A second call for the same point of view replaces the body. The assignment also drops the
  // references to the old hand items.
  Destroy(visual.m_Root);
  visual = ProtoVisual(root);
  if (!isFirst || descriptor.m_DisplayFirstPersonItems) Equip(visual, descriptor, m_SelectedSkin, m_TeamId);
  if (isFirst) {  // with his face to a wall, the player still sees his own arms
    for (const Ref<Drawable>& part : root->FindAll<Drawable>()) part->SetValue("foremost", 1.0f);
  }
  root->SetActive(false);
}

void ProtoBlackboard::SwitchVisualForPOV(POV pov) {
  const Ref<Node>& wanted = Visual(pov).m_Root;
  if (!wanted) return;
  const Ref<Node> before = CurrentProtoVisual();
  // Holds for the first body ever shown, and for a switch to the one already in use.
  bool isShown = true;
  if (before && before != wanted) {
    isShown = before->IsSwitchedOn();  // a suspended pawn stays hidden
    // Only the current body is moved by PlaceBodies, so the wanted one may still stand where it
    // was last shown.
    wanted->SetWorldPose(before->WorldPose());
    before->SetActive(false);
  }
  m_CurrentPOV = pov;
  wanted->SetActive(isShown);
}

void ProtoBlackboard::DestroyVisuals() {
  for (const ProtoVisual& visual : m_Visuals) Destroy(visual.m_Root);
}

bool ProtoBlackboard::IsFirstPerson() const {
  const Ref<Node>& visual = Visual(POV::FirstPerson).m_Root;
  // Asks the node and not m_CurrentPOV: a pawn hidden in first person gives false.
  return visual && visual->IsSwitchedOn();
}

void ProtoBlackboard::ShowItems(bool show) const {
  // Covers the body that is not shown as well, so a later switch finds its items in the right
  // state.
  for (const ProtoVisual& visual : m_Visuals) {
    for (const Ref<Node>& item : {visual.m_RightHandItem, visual.m_LeftHandItem}) {
      if (item) item->SetActive(show);
    }
  }
}

void ProtoBlackboard::PlaceBodies(Vec3 position, std::optional<Quat> rotation) const {
  for (const Ref<Node>& body : {CurrentProtoVisual(), m_Character}) {
    // A pawn without a visual still has its root moved.
    if (!body) continue;
    body->SetPosition(position);
    if (rotation) body->SetRotation(*rotation);
  }
}

}  // namespace Zanter
