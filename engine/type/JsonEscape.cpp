#include "engine/type/JsonEscape.h"

#include <charconv>

namespace Engine {
namespace {

/// Parses an escape sequence such as `\u12AB` at the beginning of the text, and returns its UTF-16 unit.
std::optional<char32_t> UnitOf(std::string_view text) {
  uint32_t unit = 0;
  if (text.size() < 6 || !text.starts_with("\\u")) return {};
  const char* end = text.data() + 6;
  return std::from_chars(text.data() + 2, end, unit, 16).ptr == end ? std::optional<char32_t>(unit) : std::nullopt;
}

}  // namespace

std::optional<char32_t> TakeJsonEscape(std::string_view& text) {
  if (const std::optional<char32_t> first = UnitOf(text)) {
    text.remove_prefix(6);
    const std::optional<char32_t> second = *first >> 10 == 0xD800 >> 10 ? UnitOf(text) : std::nullopt;
    if (!second || *second >> 10 != 0xDC00 >> 10) return first;
    text.remove_prefix(6);
    return 0x10000 + ((*first & 0x3FF) << 10) + (*second & 0x3FF);
  }
  constexpr std::string_view names = "\"\\/bfnrt", characters = "\"\\/\b\f\n\r\t";
  const size_t known = text.size() < 2 || text[0] != '\\' ? names.npos : names.find(text[1]);
  if (known == names.npos) return {};
  text.remove_prefix(2);
  return char32_t(characters[known]);
}

}  // namespace Engine
