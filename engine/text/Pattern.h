#pragma once
#include <memory>
#include <string_view>
#include <vector>

namespace Engine {

/// A regular expression that takes linear time whatever the text, so there is no look-behind and no `\1`. Any thread
/// may use one; copies are cheap. A wrong expression is logged and matches nothing.
class Pattern {
public:
  explicit Pattern(std::string_view expression);

  explicit operator bool() const { return m_compiled != nullptr; }
  bool IsIn(std::string_view text) const;
  /// The first match, then its groups, as parts of the text; nothing when there is no match.
  std::vector<std::string_view> Find(std::string_view text) const;

private:
  std::shared_ptr<const void> m_compiled;
};

}  // namespace Engine
