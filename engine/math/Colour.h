#pragma once
#include "engine/math/Vec4.h"

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// Red, green, blue and opacity, each from 0 to 1. The default is white.
struct Colour {
  float r = 1, g = 1, b = 1, a = 1;

  static const Colour White, Black, Transparent;

  /// Parses "#RRGGBB" or "#RRGGBBAA", in upper or lower case. Nullopt if the text has another format.
  static std::optional<Colour> Parse(std::string_view text);
  /// Returns the colour as "#RRGGBBAA".
  std::string ToText() const;

  constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  constexpr bool operator==(const Colour&) const = default;
};

inline constexpr Colour Colour::White{1, 1, 1, 1}, Colour::Black{0, 0, 0, 1}, Colour::Transparent{0, 0, 0, 0};

constexpr Colour operator*(Colour c, Colour d) { return {c.r * d.r, c.g * d.g, c.b * d.b, c.a * d.a}; }
constexpr Colour operator*(Colour c, float f) { return {c.r * f, c.g * f, c.b * f, c.a * f}; }
constexpr Colour Lerp(Colour c, Colour d, float fraction) {
  return {Lerp(c.r, d.r, fraction), Lerp(c.g, d.g, fraction), Lerp(c.b, d.b, fraction), Lerp(c.a, d.a, fraction)};
}

}  // namespace Engine
