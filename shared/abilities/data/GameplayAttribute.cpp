#include "shared/abilities/data/GameplayAttribute.h"

#include "engine/type/Schema.h"

namespace Zanter {

float GameplayAttribute::ModifyValue(float value, GameplayEffectType type, bool isPercent) {
  if (isPercent) value = value / 100 * m_MaxValue;
  if (type == GameplayEffectType::Set) m_Value = value;
  if (type == GameplayEffectType::Add) m_Value += value;
  if (!m_CanOverflowMax) m_Value = Min(m_Value, m_MaxValue);
  if (!m_CanOverflowMin) m_Value = Max(m_Value, m_MinValue);
  return m_Value;
}

void GameplayAttribute::Describe(Schema<GameplayAttribute>& schema) {
  using T = GameplayAttribute;
  schema.Fields<&T::m_Value, &T::m_MinValue, &T::m_MaxValue, &T::m_CanOverflowMin, &T::m_CanOverflowMax>();
}

}  // namespace Zanter
