#pragma once
#include <optional>
#include <string>

namespace Engine {

/// Values that a phone's system would deliver asynchronously. On a computer they are available immediately.
struct PhoneServices {
  std::string m_launchLink;  // link that started the program; empty if it wasn't started by one
  std::optional<std::string> m_advertisingId;
  std::string m_network = "Local network";  // type of the connection
};

}  // namespace Engine
