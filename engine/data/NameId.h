#pragma once
#include "engine/data/Crc32.h"

namespace Engine {

/// The hash of a name. Shader values, animation parameters and animation states are identified by it:
/// `constexpr NameId Tint = "tint";`. It is computed at compile time, so using it is as fast as a number.
class NameId {
public:
  constexpr NameId(const char* name) : m_hash(Crc32::Get(name)) {}
  constexpr NameId(std::string_view name) : m_hash(Crc32::Get(name)) {}
  /// For data that contains hashes instead of names.
  constexpr explicit NameId(uint32_t hash) : m_hash(hash) {}

  constexpr uint32_t Hash() const { return m_hash; }
  constexpr bool operator==(const NameId&) const = default;

private:
  uint32_t m_hash;
};

}  // namespace Engine
