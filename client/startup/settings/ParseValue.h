#pragma once
#include "engine/type/Enum.h"

#include <strings.h>

#include <charconv>
#include <cmath>
#include <concepts>
#include <optional>
#include <string_view>

namespace Zanter {

/// For plain letters.
inline bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
  return a.size() == b.size() && strncasecmp(a.data(), b.data(), a.size()) == 0;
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
