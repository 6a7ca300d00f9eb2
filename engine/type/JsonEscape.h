#pragma once
#include <optional>
#include <string_view>

namespace Engine {

/// Removes an escape sequence such as `\n` or `\u00E9` from the beginning of `text` and returns its character. A
/// surrogate pair counts as one character; half of a pair is returned unchanged. If `text` doesn't begin with a valid
/// JSON escape sequence, returns nullopt and leaves it unchanged.
std::optional<char32_t> TakeJsonEscape(std::string_view& text);

}  // namespace Engine
