#pragma once
#include <algorithm>

namespace Engine {
template <class T> class Schema;
}

namespace Zanter {

/// Initial size of a pool and the number of objects by which it grows, as configured in data assets.
struct PoolSize {
  int m_InitialSize = 0;
  int m_ReallocAmount = 0;

  int InitialSize() const { return m_InitialSize; }
  int ReallocAmount() const { return m_ReallocAmount; }
  /// Adds the size that another user of the same pool needs.
  void IncrementByPoolSize(const PoolSize& other) {
    m_InitialSize += other.m_InitialSize;
    m_ReallocAmount = std::max(m_ReallocAmount, other.m_ReallocAmount);
  }
  static void Describe(Engine::Schema<PoolSize>& schema);
};

}  // namespace Zanter
