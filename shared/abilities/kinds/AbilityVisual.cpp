#include "shared/abilities/kinds/AbilityVisual.h"

#include "shared/abilities/system/BaseAbility.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

bool AbilityVisual::Request(const BaseAbility& ability, NetworkedTemplatePoolID pool) {
  if (m_Node) return true;
  m_Ability = &ability;
  m_Lender = ability.Owner().World().Visuals();
  if (!m_Lender) return true;
  if (pool != NetworkedTemplatePoolID::Invalid) m_TemplateHandle = m_Lender->RequestVisual(pool, m_Node);
  return bool(m_Node);
}

void AbilityVisual::Return() {
  if (m_TemplateHandle.IsValid()) m_Lender->ReturnVisual(m_TemplateHandle);
  *this = {};
}

bool AbilityVisual::CanChange() const { return m_Node && !m_Ability->IsResimulated(); }

void AbilityVisual::Show(ProjectileEventType event) const {
  if (!CanChange()) return;
  m_Node->SetActive(true);
  m_Lender->PlayVisual(m_TemplateHandle, event, m_Ability->Owner());
}

void AbilityVisual::Hide() const {
  if (CanChange()) m_Node->SetActive(false);
}

void AbilityVisual::Aim(std::optional<Vec3> ground, Vec3 forward) const {
  if (!CanChange()) return;
  if (!ground) return Hide();
  Place(*ground, forward);
  if (!m_Node->IsSwitchedOn()) Show(ProjectileEventType::OnPrevizStart);
}

void AbilityVisual::Place(Vec3 position, Vec3 forward) const {
  if (!CanChange()) return;
  m_Node->SetPosition(position);
  m_Node->SetRotation(Quat::LookRotation(forward));
}

void AbilityVisual::MoveForward(float distance) const {
  if (CanChange()) m_Node->SetPosition(m_Node->Position() + m_Node->Forward() * distance);
}

}  // namespace Zanter
