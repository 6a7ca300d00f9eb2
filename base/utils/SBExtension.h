#pragma once
#include <string>

namespace Zanter {

/// Appends numbers to a text that is built in every frame, without creating temporary strings. For all other
/// formatting, use engine/text/Format.h.
class SBExtension {
public:
  static std::string& AppendNumber(std::string& sb, int number);
  /// Cuts off further digits instead of rounding: with 3 digits, 65.4 becomes "65.400". Without a count it writes all
  /// digits of the float, and a whole number ends with the decimal point.
  static std::string& AppendNumber(std::string& sb, float number, int digits = -1);

  /// Returns the number of decimal places: 2 for 1.25.
  static int GetDecimalPlaces(float n);
  /// Reverses the characters between the two indices, both inclusive.
  static void Swap(std::string& sb, size_t startIndex, size_t endIndex);
  /// Appends the zeros that must precede `intDecimals` to fill `digits` places. A value of 0 counts as having no
  /// digits.
  static void ZeroPading(std::string& sb, int digits, int intDecimals);
};

}  // namespace Zanter
