#pragma once
#include "engine/data/Crc32.h"

namespace Engine {

/// A name as a number, by which shaders know their values and animations their parameters and states:
/// `constexpr NameId Tint = "tint";`. Made once, it costs no more than a number.
class NameId {
public:
  constexpr NameId(const char* name) : m_sum(Crc32::Get(name)) {}
  constexpr NameId(std::string_view name) : m_sum(Crc32::Get(name)) {}
  /// For data that holds such numbers.
  constexpr explicit NameId(uint32_t sum) : m_sum(sum) {}

  constexpr uint32_t Sum() const { return m_sum; }
  constexpr bool operator==(const NameId&) const = default;

private:
  uint32_t m_sum;
};

}  // namespace Engine
