#pragma once
#include <string>
#include <string_view>

namespace Tessaryn::Utilities {

/// Two whole numbers, such as a screen's size: "1280x720" in configuration files.
struct IntVector2 {
  int x = 0, y = 0;

  /// (0, 0) unless the text has exactly one `x`. Throws when what stands beside it is no number.
  static IntVector2 ConvertToIntVector2(std::string_view configValue);
  std::string ToString() const { return std::to_string(x) + "x" + std::to_string(y); }

  bool operator==(const IntVector2&) const = default;
};

}  // namespace Tessaryn::Utilities
