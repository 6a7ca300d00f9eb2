#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// An IPv4 address and a port.
struct Address {
  static constexpr uint32_t Any = 0, Loopback = 0x7F000001;

  uint32_t m_host = Any;  // 127.0.0.1 is 0x7F000001
  uint16_t m_port = 0;

  /// Parses a numeric address such as "127.0.0.1". Doesn't resolve host names.
  static std::optional<Address> Parse(std::string_view host, uint16_t port);
  /// Returns address and port: "127.0.0.1:80".
  std::string Text() const;
  bool operator==(const Address&) const = default;
};

}  // namespace Engine
