#include "shared/abilities/data/GameplayAttributeDefinitions.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(GameplayAttributeTest, StaysWithinItsLimitsUnlessOverflowIsAllowed) {
  constexpr auto Add = GameplayEffectType::Add, Set = GameplayEffectType::Set;
  const struct {
    GameplayAttribute m_attribute;
    float m_value;
    GameplayEffectType m_type;
    bool m_isPercent;
    float m_stored, m_read;
  } table[] = {
      {{80, 0, 100}, 30, Add, false, 100, 100},
      {{80, 0, 100}, -150, Add, false, 0, 0},
      {{80, 0, 100}, 50, Set, true, 50, 50},
      {{80, 0, 200}, 10, Add, true, 100, 100},
      {{80, 0, 100, false, true}, 30, Add, false, 110, 100},
      {{110, 0, 100, false, true}, -20, Add, false, 90, 90},
      {{5, 0, 100, true, false}, -20, Add, false, -15, 0},
      {{0, 0, 0}, 50, Add, true, 0, 0},
  };
  for (auto [attribute, value, type, isPercent, stored, read] : table) {
    EXPECT_FLOAT_EQ(attribute.ModifyValue(value, type, isPercent), stored);
    EXPECT_FLOAT_EQ(attribute.Value(), read);
  }
}

}  // namespace
