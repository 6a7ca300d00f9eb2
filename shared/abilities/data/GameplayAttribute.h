#pragma once
#include "engine/math/Math.h"
#include "engine/object/Object.h"

#include <cstdint>

namespace Zanter {
using namespace Engine;

/// Which of a pawn's resources an attribute is.
enum class GameplayAttributeType : int32_t {
  Health,
  MaxHealth,
  Stamina,
  MaxStamina,
  Mana,
  MaxMana,
  CooldownReduction,
  Count,
  None,
};

/// Which of them a condition looks at.
enum class RuntimeGameplayAttributeType : int32_t { None, Health, Stamina, Mana, CooldownReduction };

/// What an effect does to an attribute.
enum class GameplayEffectType : int32_t { Add, Set };

/// One resource of a pawn, with its limits. What is stored may lie beyond them where that is allowed; what is read
/// never does.
struct GameplayAttribute {
  float m_Value = 0, m_MinValue = 0, m_MaxValue = 0;
  bool m_CanOverflowMin = false, m_CanOverflowMax = false;

  float Value() const { return Clamp(m_Value, m_MinValue, m_MaxValue); }

  /// Gives what is stored then. A percentage is one of the upper limit.
  float ModifyValue(float value, GameplayEffectType type, bool isPercent);
  void ModifyMinimum(float delta) { m_MinValue += delta; }
  void ModifyMaximum(float delta) { m_MaxValue += delta; }

  template <class Packet> void Serialize(Packet& packet) {
    packet.SerializeFloat(m_Value);
    packet.SerializeFloat(m_MinValue);
    packet.SerializeFloat(m_MaxValue);
  }
  static void Describe(Schema<GameplayAttribute>& schema);
};

}  // namespace Zanter
