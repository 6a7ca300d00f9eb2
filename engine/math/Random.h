#pragma once
#include "engine/math/Vec3.h"

#include <cstdint>

namespace Engine {

/// A random number generator (PCG) that returns the same numbers for the same seed on every machine. It has a size of 8
/// bytes and can be copied; the copy continues with the same numbers.
class Random {
public:
  explicit Random(uint64_t seed = 0) : m_state(seed + Increment) { Bits(); }

  uint32_t Bits();
  /// Returns an integer from `from` to `below` - 1. If this range is empty, returns `from`.
  int Int(int from, int below);
  /// Returns a number from `from` to `to`, including both.
  float Float(float from = 0, float to = 1);
  /// Returns a random point in a sphere of radius 1, with uniform distribution.
  Vec3 InSphere();

private:
  static constexpr uint64_t Increment = 1442695040888963407;
  uint64_t m_state;
};

/// Returns smooth noise from 0 to 1, with hills about one unit wide. It depends only on the position.
float Noise(float x, float y);

}  // namespace Engine
