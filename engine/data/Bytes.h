#pragma once
#include <cstdint>
#include <span>
#include <vector>

namespace Engine {

/// Bytes that belong to somebody else, such as a message or a key.
using Bytes = std::span<const uint8_t>;
/// Bytes of one's own.
using Buffer = std::vector<uint8_t>;

}  // namespace Engine
