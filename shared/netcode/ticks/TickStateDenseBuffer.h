#pragma once
#include "base/logging/Logs.h"
#include "shared/netcode/ticks/GameTime.h"

#include <algorithm>
#include <vector>

namespace Zanter {

/// Stores the states of the newest ticks without gaps. Adding a tick that doesn't follow the last one clears the buffer
/// first.
template <class T> class TickStateDenseBuffer {
public:
  TickStateDenseBuffer(int capacity, Logs::Cat logCategory)
      : m_Elements(size_t(capacity)), m_LogCategory(logCategory) {}

  int32_t LastTick() const { return m_Size ? m_Tick : GameTime::InvalidTick; }
  int32_t FirstTick() const { return m_Size ? m_Tick - m_Size + 1 : GameTime::InvalidTick; }
  int Size() const { return m_Size; }
  void Clear() { m_Size = 0; }
  bool IsValidTick(int32_t tick) const { return m_Tick - m_Size < tick && tick <= m_Tick; }

  bool TryGetValueByCopy(int32_t tick, T& destination) const {
    if (!IsValidTick(tick)) return false;
    destination = m_Elements[Slot(tick)];
    return true;
  }
  /// Returns null if the tick isn't stored.
  T* TryGetValueByReference(int32_t tick) { return IsValidTick(tick) ? &m_Elements[Slot(tick)] : nullptr; }

  /// Returns the state for the caller to fill. It still contains old data.
  T& Add(int32_t tick) {
    if (tick != m_Tick + 1) {
      Logs::LogInfo(m_LogCategory,
                    "Trying to store non-consecutive tick:{0} but last buffer tick is:{1}. Clearing buffer", tick,
                    m_Tick);
    }
    Append(tick);
    return m_Elements[Slot(tick)];
  }
  /// Replaces the state of a stored tick.
  void Set(const T& value, int32_t tick) { m_Elements[Slot(tick)] = value; }

protected:
  void Append(int32_t tick) {
    m_Size = tick == m_Tick + 1 ? std::min(m_Size + 1, int(m_Elements.size())) : 1;
    m_Tick = tick;
  }

private:
  size_t Slot(int32_t tick) const { return uint32_t(tick) % m_Elements.size(); }

  std::vector<T> m_Elements;
  int32_t m_Tick = 0;
  int m_Size = 0;
  Logs::Cat m_LogCategory;
};

}  // namespace Zanter
