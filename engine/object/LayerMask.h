#pragma once
#include <cstdint>

namespace Engine {

/// A set of layers, one bit for each of the 32 layers that a node can be on. Content files list layers by the names
/// that `Global/layers` defines.
struct LayerMask {
  uint32_t m_bits = 0;

  constexpr LayerMask() = default;
  constexpr LayerMask(uint32_t bits) : m_bits(bits) {}
  constexpr operator uint32_t() const { return m_bits; }
  constexpr bool Has(int layer) const { return m_bits >> (layer & 31) & 1; }
};

inline constexpr LayerMask AllLayers = ~0u;

}  // namespace Engine
