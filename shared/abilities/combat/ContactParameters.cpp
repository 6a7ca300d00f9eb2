#include "shared/abilities/combat/ContactParameters.h"

#include "shared/abilities/system/AbilityUtils.h"

namespace Zanter {

void ContactParameters::Setup(uint32_t instigator, ProjectileHandle projectile, uint32_t attackId, ContactType type,
                              const HitColliderZoneParameters& zone, ColliderParts parts) {
  m_InstigatorNetworkID = instigator;
  m_InstigatorProjectileHandle = projectile;
  m_AttackID = attackId;
  m_Type = type;
  m_GameplayEffectData = zone.m_AttackEffectData;
  m_AttackType = zone.m_AttackType;
  m_ExoticContactResultData = zone.m_ExoticContactResultAbilityData;
  m_ColliderFeedbackType = zone.m_ColliderFeedback;
  m_ForceContactFailure = zone.m_ForceContactFailure;
  m_ColliderPart = AbilityUtils::ComputeColliderPartFromParts(parts);
}

}  // namespace Zanter
