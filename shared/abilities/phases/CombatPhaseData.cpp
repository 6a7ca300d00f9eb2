#include "shared/abilities/phases/CombatPhaseData.h"

#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {
namespace {

/// `opening` contains the full horizontal and vertical angles.
bool IsInFrontOf(const Node& owner, Vec3 position, Vec2 opening) {
  const Vec3 forward = owner.Rotation() * Vec3::Forward, direction = (position - owner.Position()).Normalized();
  return Angle(forward, Vec3{direction.x, 0, direction.z}) < opening.x / 2 &&
         Angle(forward, Vec3{forward.x, direction.y, forward.z}) < opening.y / 2;
}

}  // namespace

float DefensePhaseContactData::GetDamageReductionRatio() const {
  return m_Invulnerable ? 0 : 1 - Clamp(m_PercentageDamageReduction, 0, 100) / 100;
}

const HitReactionAbilityData* DefensePhaseContactData::GetOverrideContatctAbilityData(
    const PawnProto& owner, const PawnProto& instigator, bool bypass, const HitReactionAbilityData* defaultData,
    const HitReactionAbilityData* exoticData, AttackType type, bool& success) const {
  success = !bypass && IsInFrontOf(owner.GetNode(), instigator.GetNode().Position(), m_ContactSuccessAngle);
  const HitReactionAbilityData* reaction = type == AttackType::Exotic ? exoticData : nullptr;
  if (Covers(type)) reaction = (success ? m_ContactResultSuccessAbilityData : m_ContactResultFailureAbilityData).Get();
  return reaction ? reaction : defaultData;
}

const DefensePhaseContactData& DefensePhaseData::GetCurrentContactDefenseData(AttackType type) const {
  for (const DefensePhaseContactData& rule : m_OverrideDefensePhaseContactData) {
    if (rule.Covers(type)) return rule;
  }
  return m_DefaultDefensePhaseContactData;
}

}  // namespace Zanter
