#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace Engine {

/// A view of bytes that it doesn't own, such as a message or a key.
using Bytes = std::span<const uint8_t>;
/// A list of bytes that owns them.
using Buffer = std::vector<uint8_t>;

inline Bytes BytesOf(std::string_view text) { return {reinterpret_cast<const uint8_t*>(text.data()), text.size()}; }
inline std::string_view TextOf(Bytes bytes) { return {reinterpret_cast<const char*>(bytes.data()), bytes.size()}; }

}  // namespace Engine
