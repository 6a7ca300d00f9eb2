#include "engine/net/Address.h"

#include <arpa/inet.h>

namespace Engine {

std::optional<Address> Address::Parse(std::string_view host, uint16_t port) {
  in_addr parsed;
  if (inet_pton(AF_INET, std::string(host).c_str(), &parsed) != 1) return {};
  return Address{ntohl(parsed.s_addr), port};
}

std::string Address::Text() const {
  std::string text;
  for (int shift = 24; shift >= 0; shift -= 8) text += std::to_string(m_host >> shift & 255) + (shift ? "." : ":");
  return text + std::to_string(m_port);
}

}  // namespace Engine
