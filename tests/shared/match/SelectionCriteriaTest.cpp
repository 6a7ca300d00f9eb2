#include "shared/match/scripting/SelectionCriteria.h"

#include <gtest/gtest.h>

#include <limits>

using namespace Zanter;
using enum SelectionCriteriaComparison;

TEST(SelectionCriteriaTest, NanIsLessThanAllNumbers) {
  constexpr float none = std::numeric_limits<float>::quiet_NaN();
  const struct {
    SelectionCriteriaComparison m_comparison;
    float m_value, m_below, m_equal, m_above;
  } cases[] = {{LesserThan, 2, 1, 0, 0},
               {LesserOrEqualThan, 2, 1, 1, 0},
               {EqualTo, 2, 0, 1, 0},
               {GreaterOrEqualThan, 2, 0, 1, 1},
               {GreaterThan, 2, 0, 0, 1}};
  for (const auto& test : cases) {
    const SelectionCriteria_Float criteria{test.m_comparison, test.m_value};
    EXPECT_EQ(criteria.IsAMatch(1.999f), test.m_below);
    EXPECT_EQ(criteria.IsAMatch(none), test.m_below);
    EXPECT_EQ(criteria.IsAMatch(2), test.m_equal);
    EXPECT_EQ(criteria.IsAMatch(2.001f), test.m_above);
  }
  EXPECT_TRUE((SelectionCriteria_Float{EqualTo, none}.IsAMatch(none)));
  EXPECT_TRUE((SelectionCriteria_Float{GreaterThan, none}.IsAMatch(-1e30f)));
}
