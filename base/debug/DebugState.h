#pragma once
#include <cstdint>
#include <string>

namespace Engine {
class World;
}
namespace Quillon {
class JsonValue;
}

namespace Zanter {

/// Where the client stands, at one glance. The console's command of this name prints it.
struct DebugState {
  // Of the last connection.
  static inline std::string ServerIpAddress;
  static inline uint16_t ServerPort = 0;

  // These two know the whole client, and stand with the console.
  /// Tells one run of the program from another.
  static const std::string& InstanceId();
  static Quillon::JsonValue GetJson(const Engine::World& world);
};

}  // namespace Zanter
