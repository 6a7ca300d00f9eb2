#pragma once
#include <chrono>
#include <string>

namespace Zanter {

/// Texts of times, levels and ranks, and texts from others.
class FormatUtils {
public:
  /// "01D 02H 03M 04S"
  static std::string FormatTime(std::chrono::seconds time);
  /// "MCMXCIV" for 1994; empty for 0 and below, which have no Roman numeral.
  static std::string FormatToRoman(int number);
  /// "1st", "2nd", "11th"
  static std::string FormatRank(int rank);
  /// For logs: a line break or another control character becomes a space, so that what others have written can't pass
  /// for a line of our own.
  static std::string OnOneLine(std::string text);
};

}  // namespace Zanter
