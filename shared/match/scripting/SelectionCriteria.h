#pragma once
#include "engine/type/Schema.h"

#include <cstdint>

namespace Zanter {
using namespace Engine;

enum class SelectionCriteriaComparison : int32_t {
  LesserThan,
  LesserOrEqualThan,
  EqualTo,
  GreaterOrEqualThan,
  GreaterThan,
};

/// A comparison with a fixed value, as in `{ "Comparison": "GreaterThan", "Value": 2 }`.
template <class T> struct SelectionCriteria {
  SelectionCriteriaComparison m_Comparison = SelectionCriteriaComparison::EqualTo;
  T m_Value{};

  bool IsAMatch(T value) const {
    using enum SelectionCriteriaComparison;
    const int order = Compare(value, m_Value);
    switch (m_Comparison) {
      case LesserThan: return order < 0;
      case LesserOrEqualThan: return order <= 0;
      case EqualTo: return order == 0;
      case GreaterOrEqualThan: return order >= 0;
      case GreaterThan: return order > 0;
    }
    return false;
  }

  static void Describe(Schema<SelectionCriteria>& schema) {
    schema.template Fields<&SelectionCriteria::m_Comparison, &SelectionCriteria::m_Value>();
  }

private:
  /// Returns a negative number, 0 or a positive number. NaN counts as less than all other numbers.
  static int Compare(T a, T b) {
    if (a == b) return 0;
    if (a < b) return -1;
    return a > b ? 1 : int(b != b) - int(a != a);
  }
};

using SelectionCriteria_Int = SelectionCriteria<int32_t>;
using SelectionCriteria_Float = SelectionCriteria<float>;

}  // namespace Zanter
