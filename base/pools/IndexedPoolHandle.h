#pragma once
#include <cstdint>

namespace Zanter {

/// Identifies an object in one of several indexed pools. T is the enumeration of these pools; its invalid value is -1.
template <class T> class IndexedPoolHandle {
public:
  IndexedPoolHandle() = default;
  explicit IndexedPoolHandle(T poolID, int32_t poolEntryIndex = -1)
      : m_PoolID(poolID), m_PoolEntryIndex(poolEntryIndex) {}

  T PoolID() const { return m_PoolID; }
  int32_t PoolEntryIndex() const { return m_PoolEntryIndex; }

  bool IsValid(T invalidValue = T(-1)) const { return m_PoolID != invalidValue && m_PoolEntryIndex >= 0; }
  void Reset(T invalidValue = T(-1)) { *this = IndexedPoolHandle(invalidValue); }

  bool operator==(const IndexedPoolHandle&) const = default;

private:
  T m_PoolID = T(-1);
  int32_t m_PoolEntryIndex = -1;
};

}  // namespace Zanter
