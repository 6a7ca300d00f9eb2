#pragma once
#include "engine/object/Object.h"

#include <vector>

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// An array that grows by a fixed step and never shrinks. Elements from Count on keep their old values.
template <class T> class SuperList {
public:
  SuperList(int capacity, int resize) : m_data(capacity), m_resize(std::max(resize, 1)) {}

  int Capacity() const { return int(m_data.size()); }
  int Count() const { return m_count; }
  T& operator[](int i) { return m_data[i]; }
  const T* begin() const { return m_data.data(); }
  const T* end() const { return m_data.data() + m_count; }

  void Add(const T& item) {
    if (m_count == Capacity()) m_data.resize(m_data.size() + m_resize);
    m_data[m_count++] = item;
  }
  void Clear() { m_count = 0; }

private:
  std::vector<T> m_data;
  int m_resize, m_count = 0;
};

}  // namespace Velk::Corvale::Loomark
