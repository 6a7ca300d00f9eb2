#pragma once
#include <cstdint>

namespace Zanter {

/// The client's connection to a game server.
class ZanterNetworkManager {
public:
  /// Tells several clients on one machine apart: by their network ports, and in the names of their log files.
  static int32_t PortId();

  void Initialize();
  /// Hands out what the server has sent. Called in every frame, also while the game's time stands still.
  void DeliverMessages() {}
  void Update(float /*deltatime*/) {}
  void TearDown() {}
};

}  // namespace Zanter
