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

/// Compares ASCII letters without regard to case.
inline bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
  return a.size() == b.size() && strncasecmp(a.data(), b.data(), a.size()) == 0;
}

/// Accepts "true" and "false" in any case.
inline std::optional<bool> ParseFlag(std::string_view text) {
  if (EqualsIgnoringCase(text, "true")) return true;
  if (EqualsIgnoringCase(text, "false")) return false;
  return {};
}

/// Parses a text that consists only of a number. Returns nullopt if it doesn't, or if the number doesn't fit the type.
/// Independent of the device's language.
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

/// Finds an enumerator by its name in any case, or by its number. A number is accepted even if it has no name.
template <class E> std::optional<E> ParseEnum(std::string_view text) {
  if (const auto* entry = Engine::EnumNamesOf<E>().Find(text, true)) return E(entry->m_value);
  const auto number = ParseNumber<std::underlying_type_t<E>>(text);
  return number ? std::optional(E(*number)) : std::nullopt;
}

}  // namespace Zanter
