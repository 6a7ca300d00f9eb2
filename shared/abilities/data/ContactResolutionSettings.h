#pragma once
#include "engine/content/Asset.h"
#include "shared/abilities/data/AttackType.h"

namespace Zanter {
using namespace Engine;

class DeathAbilityData;
class HitReactionAbilityData;

/// How a pawn reacts to hits that its defence says nothing about, and how it dies. The global configuration has the
/// default; a character may have its own.
class ContactResolutionSettings : public Asset {
public:
  Ref<HitReactionAbilityData> m_LightHitReaction, m_HeavyHitReaction, m_LightProjectileHitReaction;
  Ref<DeathAbilityData> m_DeathAbilityData;

  /// None for an exotic attack, which brings its own.
  Ref<HitReactionAbilityData> GetHitReactionForType(AttackType type) const;

  static void Describe(Schema<ContactResolutionSettings>& schema);
};

}  // namespace Zanter
