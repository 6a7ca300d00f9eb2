#pragma once
#include "engine/content/Asset.h"
#include "shared/abilities/data/GameplayAttribute.h"

namespace Zanter {

/// All resources of one pawn. Each pawn has its own, which begin as a copy of its character's definitions.
struct GameplayAttributes {
  GameplayAttribute m_Health, m_MaxHealth, m_Stamina, m_MaxStamina, m_Mana, m_MaxMana, m_CooldownReduction;

  /// The type must be one of the seven.
  GameplayAttribute& operator[](GameplayAttributeType type);
  const GameplayAttribute& operator[](GameplayAttributeType type) const {
    return const_cast<GameplayAttributes&>(*this)[type];
  }
  /// None for None.
  const GameplayAttribute* Find(RuntimeGameplayAttributeType type) const;
};

/// With which resources a character starts.
class GameplayAttributeDefinitions : public Asset, public GameplayAttributes {
public:
  static void Describe(Schema<GameplayAttributeDefinitions>& schema);
};

}  // namespace Zanter
