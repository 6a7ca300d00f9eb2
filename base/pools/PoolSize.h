#pragma once
#include <algorithm>

namespace Engine {
template <class T> class Schema;
}

namespace Zanter {

/// How large a pool is at first and by how much it grows, as data assets say it.
struct PoolSize {
  int m_InitialSize = 0;
  int m_ReallocAmount = 0;

  int InitialSize() const { return m_InitialSize; }
  int ReallocAmount() const { return m_ReallocAmount; }
  /// Adds up what several users of one pool need.
  void IncrementByPoolSize(const PoolSize& other) {
    m_InitialSize += other.m_InitialSize;
    m_ReallocAmount = std::max(m_ReallocAmount, other.m_ReallocAmount);
  }
  static void Describe(Engine::Schema<PoolSize>& schema);
};

}  // namespace Zanter
