#pragma once
#include "engine/data/Crc32.h"

namespace Engine {

/// A name converted to a number. Shader values, animation parameters and animation states are identified in this way:
/// `constexpr NameId Tint = "tint";`. The conversion happens at compile time, so using it is as fast as a number.
class NameId {
public:
  constexpr NameId(const char* name) : m_hash(Crc32::Get(name)) {}
  constexpr NameId(std::string_view name) : m_hash(Crc32::Get(name)) {}
  /// For data that contains such numbers.
  constexpr explicit NameId(uint32_t hash) : m_hash(hash) {}

  constexpr uint32_t Hash() const { return m_hash; }
  constexpr bool operator==(const NameId&) const = default;

private:
  uint32_t m_hash;
};

}  // namespace Engine
