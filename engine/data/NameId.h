#pragma once
#include "engine/data/Crc32.h"

namespace Engine {

/// A name converted to a number. Shader values, animation parameters and animation states are identified in this way:
/// `constexpr NameId Tint = "tint";`. The conversion happens at compile time, so using it is as fast as a number.
class NameId {
public:
  constexpr NameId(const char* name) : m_sum(Crc32::Get(name)) {}
  constexpr NameId(std::string_view name) : m_sum(Crc32::Get(name)) {}
  /// For data that contains such numbers.
  constexpr explicit NameId(uint32_t sum) : m_sum(sum) {}

  constexpr uint32_t Sum() const { return m_sum; }
  constexpr bool operator==(const NameId&) const = default;

private:
  uint32_t m_sum;
};

}  // namespace Engine
