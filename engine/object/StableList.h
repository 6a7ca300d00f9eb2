#pragma once
#include "engine/data/SmallObjectPool.h"

#include <array>
#include <cstddef>
#include <memory>
#include <optional>
#include <vector>

namespace Engine {

/// A copy of a list's pointers, for iterating while callbacks may change the list. Destroyed objects stay readable
/// until the next frame; the caller checks whether each object still belongs to the list.
template <class T> class StableList {
public:
  explicit StableList(const std::vector<std::unique_ptr<T>>& list) : m_size(list.size()) {
    if (m_size > m_few.size()) m_all = m_many.emplace(m_size, SmallObjectPool()).data();
    T** to = m_all;
    for (const auto& object : list) *to++ = object.get();
  }
  StableList(const StableList&) = delete;
  size_t Size() const { return m_size; }
  T* operator[](size_t i) const { return m_all[i]; }

private:
  std::array<T*, 16> m_few;
  std::optional<std::pmr::vector<T*>> m_many;
  T** m_all = m_few.data();
  size_t m_size;
};

}  // namespace Engine
