#pragma once
#include "engine/math/Colour.h"
#include "engine/math/Vec2.h"

#include <array>
#include <cstdint>

namespace Engine {

/// A colour of four bytes, as vertices use it.
struct Colour32 {
  uint8_t r = 255, g = 255, b = 255, a = 255;

  Colour32() = default;
  constexpr Colour32(uint8_t red, uint8_t green, uint8_t blue, uint8_t alpha) : r(red), g(green), b(blue), a(alpha) {}
  Colour32(const Colour& c) : r(Byte(c.r)), g(Byte(c.g)), b(Byte(c.b)), a(Byte(c.a)) {}
  bool operator==(const Colour32&) const = default;

private:
  static uint8_t Byte(float channel) { return uint8_t(Clamp01(channel) * 255 + 0.5f); }
};

struct QuadVertex {
  Vec2 m_position;
  Vec2 m_uv;        // texture coordinates in pixels, from the upper left corner of the texture
  Colour32 m_tint;  // multiplied with the texture's colours
};

/// The vertices are in this order: lower left, lower right, upper right, upper left.
using Quad = std::array<QuadVertex, 4>;

}  // namespace Engine
