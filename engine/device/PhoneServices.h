#pragma once
#include <optional>
#include <string>

namespace Engine {

/// What a phone would be asked for and answer later. Here the answers are there at once, so nobody waits for them.
struct PhoneServices {
  std::string m_launchLink;  // that opened the program; empty when none did
  std::optional<std::string> m_advertisingId;
  std::string m_network = "Local network";  // the kind of connection
};

}  // namespace Engine
