#pragma once
#include "engine/content/Asset.h"
#include "shared/abilities/data/AbilityTags.h"
#include "shared/abilities/data/GameplayAttribute.h"

#include <span>
#include <vector>

namespace Zanter {

/// A change of one attribute, once or periodically: a cost, damage, a heal, poison.
class GameplayEffectData : public Asset {
public:
  AbilityTags m_AbilityTags = AbilityTags::None;  // raised while the effect lives
  bool m_HasDuration = false;
  float m_Duration = 0;        // seconds that a periodic effect lives
  bool m_HasTickRate = false;  // periodic
  float m_TickRate = -1;       // seconds between two applications
  GameplayAttributeType m_AttributeType = GameplayAttributeType::None;
  GameplayEffectType m_EffecType = GameplayEffectType::Add;
  float m_Value = 0;         // negative for costs and damage
  bool m_IsPercent = false;  // of the attribute's upper bound
  bool m_IgnoreFriendlyFireRestriction = false;

  static void Describe(Schema<GameplayEffectData>& schema);
};

using GameplayEffectList = std::vector<Ref<GameplayEffectData>>;
using GameplayEffectSpan = std::span<const Ref<GameplayEffectData>>;

}  // namespace Zanter
