#pragma once
#include "engine/math/Vec3.h"

#include <cstdint>

namespace Engine {

/// Numbers that look random and are the same for the same seed, on every machine. Sixteen bytes that may be copied: a
/// copy goes on as the original would. (PCG, with 32 bits at a time.)
class Random {
public:
  explicit Random(uint64_t seed = 0) : m_state(seed + Increment) { Bits(); }

  uint32_t Bits();
  /// Whole numbers from `from` up to, and without, `below`; `from` when there is none between them.
  int Int(int from, int below);
  /// Both ends can come up.
  float Float(float from = 0, float to = 1);
  /// Anywhere in a sphere with radius 1, everywhere equally often.
  Vec3 InSphere();

private:
  static constexpr uint64_t Increment = 1442695040888963407;
  uint64_t m_state;
};

/// Smooth noise in the plane, from 0 to 1, with hills about one unit wide. The same place always has the same height.
float Noise(float x, float y);

}  // namespace Engine
