#pragma once
#include <string>

namespace Zanter {

/// Appends numbers to a text that is built anew in every frame, without making texts in between. For anything richer
/// there is engine/text/Format.h.
class SBExtension {
public:
  static std::string& AppendNumber(std::string& sb, int number);
  /// Cuts, never rounds: with 3 digits 65.4 shows as "65.400". Without a count it shows all digits that a float has,
  /// and a whole number ends with the point.
  static std::string& AppendNumber(std::string& sb, float number, int digits = -1);

  /// How many digits it has behind the point: 2 for 1.25.
  static int GetDecimalPlaces(float n);
  /// Reverses the characters from the one index to the other, both included.
  static void Swap(std::string& sb, size_t startIndex, size_t endIndex);
  /// Appends the zeros that must come before `intDecimals` so that there are so many digits. 0 itself has none.
  static void ZeroPading(std::string& sb, int digits, int intDecimals);
};

}  // namespace Zanter
