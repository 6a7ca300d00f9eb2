#pragma once
#include "engine/math/Math.h"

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

/// One resource of a pawn, with its limits. What is stored may lie beyond them where that is allowed; what is read
/// never does.
struct GameplayAttribute {
  float m_Value = 0, m_MinValue = 0, m_MaxValue = 0;
  bool m_CanOverflowMin = false, m_CanOverflowMax = false;

  float Value() const { return Clamp(m_Value, m_MinValue, m_MaxValue); }

  template <class Packet> void Serialize(Packet& packet) {
    packet.SerializeFloat(m_Value);
    packet.SerializeFloat(m_MinValue);
    packet.SerializeFloat(m_MaxValue);
  }
};

}  // namespace Zanter
