#pragma once
#include "engine/object/Object.h"

#include <array>

namespace Tessaryn::Sound {

/// A dense array of scene objects with constant-time insertion and removal and without allocations. Each element stores
/// its own index, or -1 while it isn't registered. If the registry is full, new elements are ignored. Elements must be
/// removed before they are destroyed.
template <class T, int Limit> class BoundedRegistry {
public:
  constexpr explicit BoundedRegistry(int T::*slot) : m_slot(slot) {}

  void Add(T& element) {
    if (element.*m_slot >= 0 || m_count == Limit) return;
    element.*m_slot = m_count;
    m_elements[size_t(m_count++)] = &element;
  }
  /// Removes an element, and moves the last element into its place.
  void Remove(T& element) {
    if (element.*m_slot < 0) return;
    T* last = m_elements[size_t(--m_count)];
    m_elements[size_t(last->*m_slot = element.*m_slot)] = last;
    element.*m_slot = -1;
  }
  /// Calls `visit` for each element. `visit` may add and remove elements.
  template <class F> void Each(F visit) const {
    for (int i = 0; i < m_count; ++i) visit(*m_elements[size_t(i)]);
  }

private:
  int T::*m_slot;
  std::array<T*, Limit> m_elements{};
  int m_count = 0;
};

}  // namespace Tessaryn::Sound
