#pragma once
#include <chrono>
#include <string>

namespace Zanter {

/// Formats times, levels and ranks, and makes texts from other people safe for logs.
class FormatUtils {
public:
  /// Returns a time in the form "01D 02H 03M 04S".
  static std::string FormatTime(std::chrono::seconds time);
  /// Returns a Roman numeral: "MCMXCIV" for 1994. Empty for 0 and below.
  static std::string FormatToRoman(int number);
  /// Returns an ordinal number: "1st", "2nd", "11th".
  static std::string FormatRank(int rank);
  /// Replaces line breaks and other control characters by spaces. This prevents texts from other people from looking
  /// like separate lines of the log.
  static std::string OnOneLine(std::string text);
};

}  // namespace Zanter
