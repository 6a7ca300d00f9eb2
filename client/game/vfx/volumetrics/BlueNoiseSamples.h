#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Random.h"
#include "engine/math/Vec2.h"

#include <span>
#include <vector>

namespace Zanter {

using namespace Engine;

/// A square of points from 0 to 1, each unlike its neighbours. The cells of the light volume are jittered by them.
struct BlueNoiseSamples : Asset {
  int m_sampleSpaceWidth = 0, m_sampleSpaceHeight = 0;
  std::vector<Vec2> m_samples;

  static void Describe(Schema<BlueNoiseSamples>& schema);
};

/// For tools that make such sets; the game's own is made by generator/effects.
struct BlueNoiseSamplesGenerator {
  template <class T> static void Shuffle(std::span<T> list) {
    for (int n = int(list.size()); n > 1; --n) std::swap(list[size_t(s_random.Int(0, n))], list[size_t(n - 1)]);
  }

  static Random s_random;  // seeded from the clock
};

}  // namespace Zanter
