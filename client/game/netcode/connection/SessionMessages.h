#pragma once
#include "engine/data/Bytes.h"

namespace Zanter {
using namespace Engine;

class ZanterNetworkManager;
struct ArenaStartConfigMessageData;
struct PingMessageData;
struct PlayerReadyToDropInMessageData;
struct PostRematchRequestMessageData;
struct ServerConnectionsUpdatedMessageData;
struct TwitchCommand;
struct VersionMessageData;

/// Handles the messages about the session with a server, which arrive even outside a match.
class SessionMessages {
public:
  explicit SessionMessages(ZanterNetworkManager& connection);

private:
  void OnConnectionsUpdated(const ServerConnectionsUpdatedMessageData& message);
  void OnArenaLoaded(const ArenaStartConfigMessageData& message);
  void OnPing(const PingMessageData& ping);
  void OnPong(const PingMessageData& pong);
  void OnVersionInfo(const VersionMessageData& server);
  void OnAllPlayersReady(Bytes);
  void OnPlayerReadyToDropIn(const PlayerReadyToDropInMessageData&);
  void OnGamePaused(Bytes);
  void OnGameUnpaused(Bytes);
  void OnPostRematchRequest(const PostRematchRequestMessageData& request);
  void OnTwitchCommand(const TwitchCommand& command);
  /// Handler for messages that are only decoded, so that invalid ones are logged.
  template <class Message> void Ignore(const Message&) {}

  ZanterNetworkManager& m_connection;
};

}  // namespace Zanter
