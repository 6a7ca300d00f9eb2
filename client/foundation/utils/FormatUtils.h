#pragma once
#include <chrono>
#include <string>

namespace Zanter {

/// Texts of times, levels and ranks.
class FormatUtils {
public:
  /// "01D 02H 03M 04S"
  static std::string FormatTime(std::chrono::seconds time);
  /// "MCMXCIV" for 1994; empty for 0 and below, which have no Roman numeral.
  static std::string FormatToRoman(int number);
  /// "1st", "2nd", "11th"
  static std::string FormatRank(int rank);
};

}  // namespace Zanter
