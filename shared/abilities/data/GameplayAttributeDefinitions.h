#pragma once
#include "engine/content/Asset.h"
#include "shared/abilities/data/GameplayAttribute.h"

namespace Zanter {

/// All attributes of one pawn. They are initialized with a copy of the character's definitions.
struct GameplayAttributes {
  GameplayAttribute m_Health, m_MaxHealth, m_Stamina, m_MaxStamina, m_Mana, m_MaxMana, m_CooldownReduction;

  /// Not valid for the types Count and None.
  GameplayAttribute& operator[](GameplayAttributeType type);
  const GameplayAttribute& operator[](GameplayAttributeType type) const {
    return const_cast<GameplayAttributes&>(*this)[type];
  }
  /// Returns null for RuntimeGameplayAttributeType::None.
  const GameplayAttribute* Find(RuntimeGameplayAttributeType type) const;
};

/// Initial attributes of a character.
class GameplayAttributeDefinitions : public Asset, public GameplayAttributes {
public:
  static void Describe(Schema<GameplayAttributeDefinitions>& schema);
};

}  // namespace Zanter
