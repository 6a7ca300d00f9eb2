#pragma once
#include <memory>
#include <string_view>
#include <vector>

namespace Engine {

/// A regular expression that is matched in linear time, whatever the text. Therefore look-behind and backreferences
/// such as `\1` aren't supported. Thread-safe, and cheap to copy. An invalid expression is logged and matches nothing.
class Pattern {
public:
  explicit Pattern(std::string_view expression);

  explicit operator bool() const { return m_compiled != nullptr; }
  bool IsIn(std::string_view text) const;
  /// Returns the first match, followed by its groups, as parts of the text. Empty if there is no match.
  std::vector<std::string_view> Find(std::string_view text) const;

private:
  std::shared_ptr<const void> m_compiled;
};

}  // namespace Engine
