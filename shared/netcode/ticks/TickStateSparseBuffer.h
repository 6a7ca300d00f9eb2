#pragma once
#include "engine/text/Format.h"
#include "shared/netcode/ticks/GameTime.h"

#include <stdexcept>
#include <vector>

namespace Zanter {
using namespace Engine;

/// Stores the newest states by increasing tick; ticks may be missing. Adding to a full buffer replaces the oldest
/// state. The states are allocated once, and added ones are copied into them.
template <class T> class TickStateSparseBuffer {
public:
  explicit TickStateSparseBuffer(int size) : m_Elements(size_t(size)), m_Ticks(size_t(size)) {}

  int Count() const { return m_Count; }
  int Capacity() const { return int(m_Elements.size()); }
  int32_t FirstTick() const { return m_Count ? m_Ticks[Slot(0)] : GameTime::InvalidTick; }
  int32_t LastTick() const { return m_Count ? m_Ticks[Slot(m_Count - 1)] : GameTime::InvalidTick; }
  // The buffer must not be empty.
  const T& First() const { return m_Elements[Slot(0)]; }
  const T& Last() const { return m_Elements[Slot(m_Count - 1)]; }

  /// These take an index returned by the search functions below.
  const T& operator[](int index) const { return m_Elements[size_t(index)]; }
  int32_t GetTickByIndex(int index) const { return m_Ticks[size_t(index)]; }

  /// Copies the state of exactly that tick. Returns false if there is none.
  bool TryGetValue(int32_t tick, T& destination) const {
    const int index = GetValidIndexHigher(tick);
    if (index < 0 || GetTickByIndex(index) != tick) return false;
    destination = (*this)[index];
    return true;
  }

  /// The two states before and after a time, and the position of the time between them, from 0 to 1.
  struct Around {
    int m_low, m_high;
    float m_blend;
  };
  /// Returns false if the time is before the first state or after the last one.
  bool GetStates(int32_t tick, float fraction, Around& around) const {
    around = {GetValidIndexLower(tick), GetValidIndexHigher(int64_t(tick) + 1), -1};
    if (around.m_low < 0 || around.m_high < 0) return false;
    const int64_t low = GetTickByIndex(around.m_low), high = GetTickByIndex(around.m_high);
    around.m_blend = (float(tick - low) + fraction) / float(high - low);
    return true;
  }
  /// Returns the index of the newest state up to that tick, or -1.
  int GetValidIndexLower(int64_t tick) const {
    for (int i = m_Count; i-- > 0;) {
      if (m_Ticks[Slot(i)] <= tick) return int(Slot(i));
    }
    return -1;
  }
  /// Returns the index of the oldest state from that tick on, or -1.
  int GetValidIndexHigher(int64_t tick) const {
    for (int i = 0; i < m_Count; ++i) {
      if (m_Ticks[Slot(i)] >= tick) return int(Slot(i));
    }
    return -1;
  }

  void AddByCopy(int32_t tick, const T& element) { Add(tick) = element; }
  /// Returns the state for the caller to fill. It still contains old data. Throws std::logic_error if the tick isn't
  /// newer than the last one.
  T& Add(int32_t tick) {
    if (m_Count > 0 && LastTick() >= tick) {
      throw std::logic_error(
          Format("Ticks must be increasing when adding (last = {0}, trying to add {1})", LastTick(), tick));
    }
    const size_t slot = Slot(m_Count);
    m_Ticks[slot] = tick;
    if (m_Count < Capacity()) {
      ++m_Count;
    } else {
      m_First = Slot(1);
    }
    return m_Elements[slot];
  }
  void Clear() { m_Count = 0; }

private:
  size_t Slot(int i) const { return (m_First + size_t(i)) % m_Elements.size(); }

  size_t m_First = 0;  // index of the oldest state
  int m_Count = 0;
  std::vector<T> m_Elements;
  std::vector<int32_t> m_Ticks;
};

}  // namespace Zanter
