#pragma once
#include "engine/type/FieldType.h"

#include <cstring>

namespace Engine::Detail {

/// Holds every integer that a field can have, signed or unsigned, so that ranges can be compared without overflow.
using Wide = __int128;

inline Wide LoadInteger(const FieldType& type, const void* field) {
  uint64_t bits = 0;
  std::memcpy(&bits, field, type.m_size);
  const int unused = 64 - 8 * type.m_size;
  return type.m_isSigned ? Wide(int64_t(bits << unused) >> unused) : Wide(bits);
}

/// Returns false if the number is out of the field's range.
inline bool StoreInteger(const FieldType& type, void* field, Wide number) {
  const Wide range = Wide(1) << (8 * type.m_size);
  const Wide first = type.m_isSigned ? -range / 2 : 0;
  if (number < first || number >= first + range) return false;
  const auto bits = uint64_t(number);
  std::memcpy(field, &bits, type.m_size);
  return true;
}

}  // namespace Engine::Detail
