#pragma once
#include <array>
#include <cstdint>
#include <string_view>

namespace Engine {

/// The CRC-32 checksum of zlib and Ethernet. It is used to compute ids from names, so that two programs have the same
/// ids without exchanging them.
class Crc32 {
public:
  static constexpr uint32_t Get(std::string_view bytes) {
    uint32_t sum = ~0u;
    for (const char byte : bytes) sum = s_table[(sum ^ uint8_t(byte)) & 0xFF] ^ (sum >> 8);
    return ~sum;
  }

private:
  static constexpr std::array<uint32_t, 256> s_table = [] {
    std::array<uint32_t, 256> table{};
    for (uint32_t i = 0; i < 256; ++i) {
      uint32_t sum = i;
      for (int bit = 0; bit < 8; ++bit) sum = (sum >> 1) ^ (sum & 1 ? 0xEDB88320 : 0);
      table[i] = sum;
    }
    return table;
  }();
};

}  // namespace Engine
