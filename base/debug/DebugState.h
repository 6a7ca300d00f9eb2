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

/// A summary of the client's state. The console command of the same name prints it.
struct DebugState {
  // Address of the last connection.
  static inline std::string ServerIpAddress;
  static inline uint16_t ServerPort = 0;

  // These two are defined with the console, because they use all parts of the client.
  /// Identifies this run of the program.
  static const std::string& InstanceId();
  static Quillon::JsonValue GetJson(const Engine::World& world);
};

}  // namespace Zanter
