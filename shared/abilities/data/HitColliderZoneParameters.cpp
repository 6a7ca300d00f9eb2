#include "shared/abilities/data/HitColliderZoneParameters.h"

#include "engine/type/Schema.h"

namespace Zanter {

void HitColliderZoneParameters::Describe(Schema<HitColliderZoneParameters>& schema) {
  using T = HitColliderZoneParameters;
  schema.Fields<&T::m_BodyPartsOr, &T::m_ColliderFeedback, &T::m_AttackEffectData, &T::m_AttackType,
                &T::m_ForceContactFailure>();
  schema.Optional<&T::m_ExoticContactResultAbilityData>();
}

const HitColliderZoneParameters& HitColliderZones::GetCurrentHitCollider(ColliderParts parts) const {
  for (const HitColliderZoneParameters& zone : m_OverrideHitColliderParameters) {
    if (HasAny(zone.m_BodyPartsOr, parts)) return zone;
  }
  return m_DefaultHitColliderParameters;
}

}  // namespace Zanter
