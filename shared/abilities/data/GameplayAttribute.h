#pragma once
#include "engine/math/Math.h"
#include "engine/object/Object.h"

#include <cstdint>

namespace Zanter {
using namespace Engine;

/// The attributes of a pawn.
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

/// The attributes that conditions can refer to.
enum class RuntimeGameplayAttributeType : int32_t { None, Health, Stamina, Mana, CooldownReduction };

/// How an effect changes an attribute.
enum class GameplayEffectType : int32_t { Add, Set };

/// An attribute of a pawn with its limits. The stored value may exceed the limits if the flags permit it, but Value()
/// is always within them.
struct GameplayAttribute {
  float m_Value = 0, m_MinValue = 0, m_MaxValue = 0;
  bool m_CanOverflowMin = false, m_CanOverflowMax = false;

  float Value() const { return Clamp(m_Value, m_MinValue, m_MaxValue); }

  /// Returns the new stored value. A percentage is relative to the upper limit.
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
