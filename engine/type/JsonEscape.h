#pragma once
#include <optional>
#include <string_view>

namespace Engine {

/// Takes an escape sequence such as `\n` or `\u00E9` off the beginning of `text`; a pair of the latter counts as the
/// one character that it stands for. Returns half of a pair as it is. Returns null, and takes nothing, for what is no
/// escape sequence of JSON.
std::optional<char32_t> TakeJsonEscape(std::string_view& text);

}  // namespace Engine
