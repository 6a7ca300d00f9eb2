/*
 * Manages the bodies of a skater, one for each point of view, and switches between them. SetVisual
 * only fills a slot, and SwitchVisualForPOV then makes that body the current one.
 */
#include "shared/pawn/core/ProtoBlackboard.h"

#include "engine/object/Node.h"

namespace Zanter {

void ProtoBlackboard::SetVisual(POV pov, ProtoVisual visual) {
  Destroy(Visual(pov).m_Root);
  m_Visuals[size_t(pov)] = std::move(visual);
}

void ProtoBlackboard::SwitchVisualForPOV(POV pov) {
  const Ref<Node>& wanted = Visual(pov).m_Root;
  if (!wanted) return;
  const Ref<Node> before = CurrentProtoVisual();
  bool isShown = true;
  if (before && before != wanted) {
    // Without a previous body, or if the wanted one is already current, the body is shown.
    isShown = before->IsSwitchedOn();  // a suspended pawn stays hidden
    wanted->SetWorldPose(before->WorldPose());
    before->SetActive(false);
  }
  // Must precede the next line, as CurrentVisual depends on it.
  m_CurrentPOV = pov;
  m_AnimController = CurrentVisual().m_AnimController;
  wanted->SetActive(isShown);
  m_VisualSwitched.Raise();
}

void ProtoBlackboard::DestroyVisuals() {
  for (const ProtoVisual& visual : m_Visuals) Destroy(visual.m_Root);
  Destroy(m_RightHandItemCollider);
  Destroy(m_LeftHandItemCollider);
}

bool ProtoBlackboard::IsFirstPerson() const {
  const Ref<Node>& visual = Visual(POV::FirstPerson).m_Root;
  return visual && visual->IsSwitchedOn();
}

void ProtoBlackboard::ShowItems(bool show) const {
  for (const ProtoVisual& visual : m_Visuals) {
    for (const Ref<Node>& item : {visual.m_RightHandItem, visual.m_LeftHandItem}) {
      if (item) item->SetActive(show);
    }
  }
}

void ProtoBlackboard::PlaceBodies(Vec3 position, std::optional<Quat> rotation) const {
  // A body that isn't current is left behind here, and takes over the pose when SwitchVisualForPOV
  // selects it.
  for (const Ref<Node>& body : {CurrentProtoVisual(), m_Character}) {
    if (!body) continue;
    body->SetPosition(position);
    if (rotation) body->SetRotation(*rotation);
  }
}

}  // namespace Zanter
