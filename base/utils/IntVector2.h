#pragma once
#include <string>
#include <string_view>

namespace Engine {
template <class T> class Schema;
}

namespace Tessaryn::Utilities {

/// Two integers, such as the size of a screen. Configuration files contain them in the form "1280x720".
struct IntVector2 {
  int x = 0, y = 0;

  /// Returns (0, 0) unless the text has exactly one `x`. Throws if the parts before and after it aren't numbers.
  static IntVector2 ConvertToIntVector2(std::string_view configValue);
  std::string ToString() const { return std::to_string(x) + "x" + std::to_string(y); }

  static void Describe(Engine::Schema<IntVector2>& schema);
  bool operator==(const IntVector2&) const = default;
};

struct IntVector2Converter {
  static IntVector2 ConvertFrom(std::string_view text) { return IntVector2::ConvertToIntVector2(text); }
  static std::string ConvertTo(IntVector2 value) { return value.ToString(); }
};

}  // namespace Tessaryn::Utilities
