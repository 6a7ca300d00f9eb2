// Noise for textures that can be tiled.
#pragma once
#include "engine/math/Math.h"
#include "engine/math/Random.h"

#include <vector>

namespace Generator {

using namespace Engine;

/// Width and height of the textures, in pixels.
constexpr int Size = 512;

/// A number for each pixel of a texture that can be tiled.
class Field {
public:
  explicit Field(float value = 0) : m_values(Size * Size, value) {}
  template <class F> explicit Field(F f) : Field(0.0f) {
    for (int y = 0; y < Size; ++y) {
      for (int x = 0; x < Size; ++x) (*this)(x, y) = f(x, y);
    }
  }
  float& operator()(int x, int y) { return m_values[size_t((y & (Size - 1)) * Size + (x & (Size - 1)))]; }
  float operator()(int x, int y) const { return const_cast<Field&>(*this)(x, y); }

private:
  std::vector<float> m_values;
};

/// Value noise: returns smooth random values from -1 to 1 that can be tiled. `across` and `up` are the numbers of hills
/// in each direction.
inline float Hills(float x, float y, int across, int up, int seed) {
  const float u = x * float(across) / Size, v = y * float(up) / Size;
  const auto height = [&](int column, int row) {
    const auto hash = uint32_t((column % across + across) % across * 7919 + (row % up + up) % up * 104729 + seed);
    return Random(hash).Float(-1, 1);
  };
  const int column = FloorToInt(u), row = FloorToInt(v);
  const auto ease = [](float t) { return t * t * (3 - 2 * t); };
  const float right = ease(u - float(column)), above = ease(v - float(row));
  return Lerp(Lerp(height(column, row), height(column + 1, row), right),
              Lerp(height(column, row + 1), height(column + 1, row + 1), right), above);
}
/// Fractal noise: adds up several octaves of hills, each with half the size and half the height of the one before.
inline float Grain(int x, int y, int across, int levels, int seed) {
  float sum = 0, amplitude = 1;
  for (int i = 0; i < levels; ++i, across *= 2, amplitude /= 2)
    sum += amplitude * Hills(float(x), float(y), across, across, seed + i);
  return sum / 2;
}

/// Returns 1 inside of a groove and 0 outside. `distance` is the pixel's distance from its middle line.
inline float Groove(float distance, float width) { return Clamp01(width - Abs(distance) + 0.5f); }

}  // namespace Generator
