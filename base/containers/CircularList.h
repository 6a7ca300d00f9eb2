#pragma once
#include <cstddef>
#include <stdexcept>
#include <vector>

namespace Zanter {

/// A ring buffer of fixed size. When it is full, a new value replaces the oldest one. Element 0 is the oldest.
template <class T> class CircularList {
public:
  explicit CircularList(int capacity) : m_Elements(capacity > 0 ? size_t(capacity) : 0) {
    if (m_Elements.empty()) throw std::invalid_argument("a CircularList needs room for at least one element");
  }

  int Capacity() const { return int(m_Elements.size()); }
  int Count() const { return m_Count; }
  int HeadIndex() const { return m_First; }

  void Add(T item) {
    m_Elements[IndexOf(m_Count)] = std::move(item);
    if (m_Count < Capacity()) {
      ++m_Count;
    } else {
      m_First = int(IndexOf(1));
    }
  }
  T& operator[](int i) { return m_Elements[Checked(i)]; }
  const T& operator[](int i) const { return m_Elements[Checked(i)]; }

  /// Empties the list. The old elements aren't destroyed until they are overwritten.
  void Clear() { Reset(0, 0); }

  /// The underlying array in storage order, for code that fills the list directly. Call Reset afterwards with the index
  /// of the oldest element and the number of elements.
  std::vector<T>& GetArray() { return m_Elements; }
  void Reset(int headIndex, int count) {
    m_First = headIndex;
    m_Count = count;
  }

private:
  size_t IndexOf(int i) const {
    const size_t index = size_t(m_First) + size_t(i);
    return index < m_Elements.size() ? index : index - m_Elements.size();
  }
  size_t Checked(int i) const {
    if (i < 0 || i >= m_Count) throw std::out_of_range("CircularList has no such element");
    return IndexOf(i);
  }

  std::vector<T> m_Elements;
  int m_First = 0, m_Count = 0;
};

}  // namespace Zanter
