#pragma once
#include "engine/content/Asset.h"
#include "shared/abilities/data/AttackType.h"

namespace Zanter {
using namespace Engine;

class DeathAbilityData;
class HitReactionAbilityData;

/// A pawn's reactions to hits, unless its defence phase defines others, and its death. The global configuration
/// contains the defaults, which a character can override.
class ContactResolutionSettings : public Asset {
public:
  Ref<HitReactionAbilityData> m_LightHitReaction, m_HeavyHitReaction, m_LightProjectileHitReaction;
  Ref<DeathAbilityData> m_DeathAbilityData;

  /// Returns null for exotic attacks, which define their own reaction.
  Ref<HitReactionAbilityData> GetHitReactionForType(AttackType type) const;

  static void Describe(Schema<ContactResolutionSettings>& schema);
};

}  // namespace Zanter
