#include "shared/abilities/kinds/AbilityVisual.h"

#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

bool AbilityVisual::Request(PawnProto& owner, NetworkedTemplatePoolID pool) {
  m_Owner = &owner;
  m_Lender = owner.World().Visuals();
  if (!m_Lender) return true;
  if (pool != NetworkedTemplatePoolID::Invalid) m_TemplateHandle = m_Lender->RequestVisual(pool, m_Node);
  return bool(m_Node);
}

void AbilityVisual::Return() {
  if (m_TemplateHandle.IsValid()) m_Lender->ReturnVisual(m_TemplateHandle);
  *this = {};
}

void AbilityVisual::Show(ProjectileEventType event) const {
  if (!m_Node) return;
  m_Node->SetActive(true);
  m_Lender->PlayVisual(m_TemplateHandle, event, *m_Owner);
}

void AbilityVisual::Hide() const {
  if (m_Node) m_Node->SetActive(false);
}

void AbilityVisual::Place(Vec3 position, Vec3 forward) const {
  if (!m_Node) return;
  m_Node->SetPosition(position);
  m_Node->SetRotation(Quat::LookRotation(forward));
}

void AbilityVisual::MoveForward(float distance) const {
  if (m_Node) m_Node->SetPosition(m_Node->Position() + m_Node->Forward() * distance);
}

}  // namespace Zanter
