#include "engine/math/Random.h"

#include <bit>

namespace Engine {

uint32_t Random::Bits() {
  const uint64_t state = m_state;
  m_state = state * 6364136223846793005 + Increment;
  return std::rotr(uint32_t((state ^ state >> 18) >> 27), int(state >> 59));
}

int Random::Int(int from, int below) {
  if (below <= from) return from;
  const uint32_t count = uint32_t(below) - uint32_t(from);
  // The upper half of the product maps 32 random bits to the range. Some products are rejected, as a few results would
  // otherwise be slightly more likely.
  const uint32_t surplus = -count % count;
  uint64_t product;
  do product = uint64_t(Bits()) * count;
  while (uint32_t(product) < surplus);
  return int(uint32_t(from) + uint32_t(product >> 32));
}

float Random::Float(float from, float to) {
  constexpr float max = (1 << 24) - 1;
  return Lerp(from, to, float(Bits() >> 8) / max);
}

Vec3 Random::InSphere() {
  for (;;) {
    const float x = Float(-1, 1), y = Float(-1, 1), z = Float(-1, 1);
    if (const Vec3 point{x, y, z}; point.SquaredLength() <= 1) return point;
  }
}

namespace {

/// Returns the contribution of a grid point to the noise at the offset (x, y) from it. Each grid point has one of eight
/// pseudorandom slopes.
float Slope(int column, int row, float x, float y) {
  uint32_t hash = uint32_t(column) * 0x9E3779B1 ^ uint32_t(row) * 0x85EBCA77;
  hash = (hash ^ hash >> 15) * 0x2C1B3C6D;
  hash ^= hash >> 13;
  const float u = hash & 1 ? x : y, v = hash & 1 ? y : x;
  return (hash & 2 ? -u : u) + (hash & 4 ? -v : v) * 0.5f;
}

float Ease(float t) { return t * t * t * (t * (t * 6 - 15) + 10); }

}  // namespace

float Noise(float x, float y) {
  const int column = FloorToInt(x), row = FloorToInt(y);
  const float u = Clamp01(x - std::floor(x)), v = Clamp01(y - std::floor(y));
  const int right = int(uint32_t(column) + 1), above = int(uint32_t(row) + 1);
  const float low = Lerp(Slope(column, row, u, v), Slope(right, row, u - 1, v), Ease(u));
  const float high = Lerp(Slope(column, above, u, v - 1), Slope(right, above, u - 1, v - 1), Ease(u));
  return Clamp01(0.5f + 0.66f * Lerp(low, high, Ease(v)));
}

}  // namespace Engine
