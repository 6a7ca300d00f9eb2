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
};

}  // namespace Zanter
