#pragma once
#include "engine/math/Colour.h"
#include "engine/math/Vec2.h"

#include <array>
#include <cstdint>

namespace Engine {

/// A colour in four bytes, as the corners of quads have it.
struct Colour32 {
  uint8_t r = 255, g = 255, b = 255, a = 255;

  Colour32() = default;
  constexpr Colour32(uint8_t red, uint8_t green, uint8_t blue, uint8_t alpha) : r(red), g(green), b(blue), a(alpha) {}
  Colour32(const Colour& c) : r(Byte(c.r)), g(Byte(c.g)), b(Byte(c.b)), a(Byte(c.a)) {}
  bool operator==(const Colour32&) const = default;

private:
  static uint8_t Byte(float part) { return uint8_t(Clamp01(part) * 255 + 0.5f); }
};

struct Corner {
  Vec2 m_at;         // where it is drawn
  Vec2 m_onTexture;  // which pixel of the texture is there, from its upper left
  Colour32 m_tint;   // the texture's colours are multiplied with it
};

/// Corners go round from the lower left: lower right, upper right, upper left.
using Quad = std::array<Corner, 4>;

}  // namespace Engine
