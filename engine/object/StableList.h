#pragma once
#include <array>
#include <cstddef>
#include <memory>
#include <vector>

namespace Engine {

/// The objects of a list as they were when a walk began, since callbacks may change the list. Memory of destroyed ones
/// outlives the frame, so the pointers stay readable; the walk checks whether each still belongs.
template <class T> class StableList {
public:
  explicit StableList(const std::vector<std::unique_ptr<T>>& list) : m_size(list.size()) {
    if (m_size > m_few.size()) m_many.resize(m_size);
    T** to = m_size > m_few.size() ? m_many.data() : m_few.data();
    for (const auto& object : list) *to++ = object.get();
  }
  size_t Size() const { return m_size; }
  T* operator[](size_t i) const { return m_size > m_few.size() ? m_many[i] : m_few[i]; }

private:
  std::array<T*, 16> m_few;
  std::vector<T*> m_many;
  size_t m_size;
};

}  // namespace Engine
