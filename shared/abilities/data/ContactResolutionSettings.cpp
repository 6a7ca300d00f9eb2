#include "shared/abilities/data/ContactResolutionSettings.h"

#include "engine/type/Schema.h"

namespace Zanter {

Ref<HitReactionAbilityData> ContactResolutionSettings::GetHitReactionForType(AttackType type) const {
  switch (type) {
    case AttackType::Light: return m_LightHitReaction;
    case AttackType::Heavy: return m_HeavyHitReaction;
    case AttackType::LightProjectile: return m_LightProjectileHitReaction;
    default: return {};
  }
}

void ContactResolutionSettings::Describe(Schema<ContactResolutionSettings>& schema) {
  using T = ContactResolutionSettings;
  schema.Fields<&T::m_LightHitReaction, &T::m_HeavyHitReaction, &T::m_LightProjectileHitReaction,
                &T::m_DeathAbilityData>();
}

}  // namespace Zanter
