#include "shared/abilities/data/GameplayAttributeDefinitions.h"

#include "engine/type/Schema.h"

#include <array>

namespace Zanter {

GameplayAttribute& GameplayAttributes::operator[](GameplayAttributeType type) {
  using T = GameplayAttributes;
  static constexpr std::array ByType = {&T::m_Health, &T::m_MaxHealth, &T::m_Stamina,          &T::m_MaxStamina,
                                        &T::m_Mana,   &T::m_MaxMana,   &T::m_CooldownReduction};
  return this->*ByType.at(size_t(type));
}

const GameplayAttribute* GameplayAttributes::Find(RuntimeGameplayAttributeType type) const {
  switch (type) {
    case RuntimeGameplayAttributeType::Health: return &m_Health;
    case RuntimeGameplayAttributeType::Stamina: return &m_Stamina;
    case RuntimeGameplayAttributeType::Mana: return &m_Mana;
    case RuntimeGameplayAttributeType::CooldownReduction: return &m_CooldownReduction;
    case RuntimeGameplayAttributeType::None: break;
  }
  return nullptr;
}

void GameplayAttributeDefinitions::Describe(Schema<GameplayAttributeDefinitions>& schema) {
  using T = GameplayAttributeDefinitions;
  schema.Fields<&T::m_Health, &T::m_MaxHealth, &T::m_Stamina, &T::m_MaxStamina, &T::m_Mana, &T::m_MaxMana,
                &T::m_CooldownReduction>();
}

}  // namespace Zanter
