#pragma once
#include "engine/type/Enum.h"

#include <strings.h>

#include <charconv>
#include <cmath>
#include <concepts>
#include <optional>
#include <string>
#include <string_view>

namespace Zanter {

/// For plain letters.
inline bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
  return a.size() == b.size() && strncasecmp(a.data(), b.data(), a.size()) == 0;
}

inline std::string InSmallLetters(std::string_view text) {
  std::string lower(text);
  for (char& c : lower) c = c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c;
  return lower;
}

/// Without the white space at its ends.
inline std::string_view TrimBlanks(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n";
  const size_t begin = text.find_first_not_of(blanks);
  return begin == text.npos ? std::string_view() : text.substr(begin, text.find_last_not_of(blanks) + 1 - begin);
}

/// "True" or "False", in capitals or not.
inline std::optional<bool> ParseFlag(std::string_view text) {
  if (EqualsIgnoringCase(text, "true")) return true;
  if (EqualsIgnoringCase(text, "false")) return false;
  return {};
}

/// The number that the whole text stands for, if there is one and it fits. The device's language doesn't matter.
template <class T>
requires std::is_arithmetic_v<T> std::optional<T> ParseNumber(std::string_view text) {
  T number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return {};
  if constexpr (std::floating_point<T>) {
    if (!std::isfinite(number)) return {};
  }
  return number;
}

/// The enumerator of that name, in capitals or not, or of that number. A number may have no name.
template <class E> std::optional<E> ParseEnum(std::string_view text) {
  if (const auto* entry = Engine::EnumNamesOf<E>().Find(text, true)) return E(entry->m_value);
  const auto number = ParseNumber<std::underlying_type_t<E>>(text);
  return number ? std::optional(E(*number)) : std::nullopt;
}

}  // namespace Zanter
