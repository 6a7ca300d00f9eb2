#pragma once
#include "engine/content/Asset.h"
#include "shared/abilities/data/AbilityTags.h"
#include "shared/abilities/data/GameplayAttribute.h"

#include <span>
#include <vector>

namespace Zanter {

/// Describes a change of one attribute, applied once or periodically: a cost, damage, healing or poison.
class GameplayEffectData : public Asset {
public:
  AbilityTags m_AbilityTags = AbilityTags::None;  // the pawn has these tags while the effect is active
  bool m_HasDuration = false;
  float m_Duration = 0;        // lifetime of a periodic effect, in seconds
  bool m_HasTickRate = false;  // true for a periodic effect
  float m_TickRate = -1;       // seconds between two applications
  GameplayAttributeType m_AttributeType = GameplayAttributeType::None;
  GameplayEffectType m_EffecType = GameplayEffectType::Add;
  float m_Value = 0;         // negative for costs and damage
  bool m_IsPercent = false;  // the value is a percentage of the attribute's upper bound
  bool m_IgnoreFriendlyFireRestriction = false;

  static void Describe(Schema<GameplayEffectData>& schema);
};

using GameplayEffectList = std::vector<Ref<GameplayEffectData>>;
using GameplayEffectSpan = std::span<const Ref<GameplayEffectData>>;

}  // namespace Zanter
