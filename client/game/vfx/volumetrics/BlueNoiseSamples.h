#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Random.h"
#include "engine/math/Vec2.h"

#include <span>
#include <vector>

namespace Zanter {

using namespace Engine;

/// A square grid of random points between 0 and 1. Neighbouring points differ strongly. They are used to jitter the
/// sample positions in the volume of VolumetricRenderer.
struct BlueNoiseSamples : Asset {
  int m_sampleSpaceWidth = 0, m_sampleSpaceHeight = 0;
  std::vector<Vec2> m_samples;

  static void Describe(Schema<BlueNoiseSamples>& schema);
};

/// Helper for tools that create blue noise. The game's own samples are created by generator/effects.
struct BlueNoiseSamplesGenerator {
  template <class T> static void Shuffle(std::span<T> list) {
    for (int n = int(list.size()); n > 1; --n) std::swap(list[size_t(s_random.Int(0, n))], list[size_t(n - 1)]);
  }

  static Random s_random;  // seeded from the clock
};

}  // namespace Zanter
