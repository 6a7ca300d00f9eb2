#pragma once
#include "engine/math/Random.h"

#include <climits>
#include <cstdint>

namespace Zanter {

/// Visits every index of a range once in a scrambled order, then starts again. It needs no list of the indices, but the
/// length must be a power of two.
class RandomOrderEnumerator {
public:
  RandomOrderEnumerator(uint32_t length, Engine::Random& random) : m_mask(length - 1) { Reset(random); }
  RandomOrderEnumerator(uint32_t length, uint32_t a, uint32_t b, uint32_t c) : m_mask(length - 1) { Reset(a, b, c); }

  void Reset(Engine::Random& random) {
    const auto draw = [&] { return uint32_t(random.Int(0, INT_MAX)); };
    const uint32_t a = draw(), b = draw(), c = draw();
    Reset(a, b, c);
  }
  void Reset(uint32_t a, uint32_t b, uint32_t c) {
    m_base = 8 * a + 5;  // such a factor with an odd increment guarantees that no index is left out
    m_accumulator = 2 * b + 1;
    m_value = c;
  }

  uint32_t Next() { return m_value = Next(m_value); }
  /// Returns the index that follows `current`, without advancing.
  uint32_t Next(uint32_t current) const { return (m_accumulator + current * m_base) & m_mask; }

private:
  uint32_t m_base = 0, m_accumulator = 0, m_mask, m_value = 0;
};

}  // namespace Zanter
