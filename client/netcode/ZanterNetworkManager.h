#pragma once
#include "client/startup/results/ErrorInfo.h"
#include "engine/event/Event.h"

namespace Zanter {
using namespace Engine;

/// The client's connection to a game server.
class ZanterNetworkManager {
public:
  enum class ConnectivityStatus { TestingConnect, Connectable, Unconnectable };
  static constexpr uint16_t DefaultServerPort = 7777;

  /// Tells several clients on one machine apart: by their network ports, and in the names of their log files.
  static int32_t PortId();

  void Initialize();
  /// Hands out what the server has sent. Called in every frame, also while the game's time stands still.
  void DeliverMessages() {}
  void Update(float /*deltatime*/) {}
  void TearDown() {}

  std::string m_serverIpAddress = "0.0.0.0";  // this machine
  uint16_t m_serverPort = DefaultServerPort;

  void Start(bool /*isRematch*/ = false) {}
  void Stop() {}
  /// Raised when the connection has failed. It stops by itself then.
  Event<ZanterNetworkManager&, const ErrorInfo&> ErrorTriggered;

  bool IsStopped() const { return true; }
  bool IsStopping() const { return false; }
  bool IsLoadingArenaScene() const { return false; }
  bool IsReady() const { return false; }
  bool HasReachEndOfMatch() const { return false; }
  ConnectivityStatus GetConnectivityStatus() const { return ConnectivityStatus::Connectable; }
};

}  // namespace Zanter
