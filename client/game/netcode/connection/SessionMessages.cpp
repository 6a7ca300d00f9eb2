#include "client/game/netcode/connection/SessionMessages.h"

#include "base/core/ZanterBehaviourManager.h"
#include "base/events/GameplayEvents.h"
#include "base/events/NetworkEvents.h"
#include "base/events/TwitchEvents.h"
#include "base/utils/FormatUtils.h"
#include "client/game/netcode/connection/NotificationManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/VersionStampData.h"
#include "shared/netcode/messages/session/ArenaStartConfigMessageData.h"
#include "shared/netcode/messages/session/ChatMessageDataBase.h"
#include "shared/netcode/messages/session/PlayerBotConversionMessageData.h"
#include "shared/netcode/messages/session/PlayerReadyToDropInMessageData.h"
#include "shared/netcode/messages/session/PostRematchRequestMessageData.h"
#include "shared/netcode/messages/session/ServerConnectionsUpdatedMessageData.h"
#include "shared/netcode/messages/session/VersionMessageData.h"
#include "shared/streaming/TwitchCommand.h"

namespace Zanter {

SessionMessages::SessionMessages(ZanterNetworkManager& connection) : m_connection(connection) {
  using enum ZanterMessageGroupIds;
  using T = SessionMessages;
  MessageDispatch& messages = connection.Messages();
  messages.Handle<&T::OnConnectionsUpdated>(S2C_CONNECTIONS_UPDATED, this);
  messages.Handle<&T::OnArenaLoaded>(S2C_ARENA_LOADED, this);
  messages.Handle<&T::OnPing>(ALL_PING, this);
  messages.Handle<&T::OnPong>(ALL_PONG, this);
  messages.Handle<&T::OnVersionInfo>(ALL_VERSION_INFO, this);
  messages.Handle<&T::OnAllPlayersReady>(S2C_MATCH_START_ALL_PLAYER_READY, this);
  messages.Handle<&T::OnPlayerReadyToDropIn>(S2C_PLAYER_READY_TO_DROPIN, this);
  messages.Handle<&T::OnGamePaused>(S2C_GAME_PAUSED, this);
  messages.Handle<&T::OnGameUnpaused>(S2C_GAME_UNPAUSED, this);
  messages.Handle<&T::OnPostRematchRequest>(S2C_POST_REMATCH_REQUEST, this);
  messages.Handle<&T::OnTwitchCommand>(S2C_TWITCH_COMMAND, this);
  messages.Handle<&T::Ignore<ChatServerToClientMessageData>>(S2C_CHAT_TO_CLIENT, this);
  messages.Handle<&T::Ignore<PlayerBotConversionMessageData>>(S2C_PLAYER_CONVERTED_TO_BOT, this);
}

void SessionMessages::OnConnectionsUpdated(const ServerConnectionsUpdatedMessageData& message) {
  m_connection.SetConnections(message);
  const int32_t current = message.m_currentConnectionsCount, expected = message.m_expectedConnectionsCount;
  Logs::LogInfo(Logs::Cat::NETWORK,
                "ZanterNetworkManager.HandleReceivedBinaryMessages - Msg = {0} - State = {1}  -  Connected Clients "
                "Count = {2} / Expected Clients count = {3}",
                ZanterMessageGroupIds::S2C_CONNECTIONS_UPDATED, m_connection.CurrentStateName(), current, expected);
  EventsContainer::Network::FireServerConnectionsUpdated(current, expected);

  auto notification = std::make_shared<ServerConnectionsUpdatedMessageData>();
  notification->m_currentConnectionsCount = current;
  notification->m_expectedConnectionsCount = expected;
  m_connection.Context().m_notifications.Push(notification);
}

void SessionMessages::OnArenaLoaded(const ArenaStartConfigMessageData& message) {
  Logs::LogInfo(
      Logs::Cat::NETWORK,
      "ZanterNetworkManager.HandleReceivedBinaryMessages() - S2C_ARENA_LOADED - ClientNetworkFlow State = {0}",
      m_connection.CurrentStateName());
  message.m_config.CopyTo(m_connection.Context().m_match);
  m_connection.SetDebugData(message.m_config.m_UseNetworkDebugData);
  m_connection.Context().m_notifications.Push(std::make_shared<ArenaStartConfigMessageData>(message));
}

void SessionMessages::OnPing(const PingMessageData& ping) {
  PingMessageData pong = ping;
  (void)m_connection.SendC2SZanterMessage(ZanterMessageGroupIds::ALL_PONG, pong, false);
}

void SessionMessages::OnPong(const PingMessageData& pong) { m_connection.PushPingPongInfo(pong); }

void SessionMessages::OnVersionInfo(const VersionMessageData& server) {
  const std::string clientVersion = m_connection.Version();
  if (server.m_Version == clientVersion) {
    Logs::LogAlways(Logs::Cat::NETWORK, "Version check: Client connected to server on matching version[{0}]",
                    clientVersion);
  } else {
    Logs::LogWarning(Logs::Cat::NETWORK, "Version check: Version mismatch -- Cient[{0}] Server[{1}]", clientVersion,
                     FormatUtils::OnOneLine(server.m_Version));
  }
}

void SessionMessages::OnAllPlayersReady(Bytes) { EventsContainer::Network::FireAllPlayersReady(); }

void SessionMessages::OnPlayerReadyToDropIn(const PlayerReadyToDropInMessageData&) {
  Logs::LogInfo(Logs::Cat::GAMEPLAY, "ZanterNetworkManager.OnEvent() - S2C_PLAYER_READY_TO_DROPIN");
  EventsContainer::Network::FireAllPlayersReady();
  EventsContainer::Gameplay::FireMatchStarted();
  EventsContainer::Gameplay::FirePlayerDroppedIn(ServerPeer);
}

void SessionMessages::OnGamePaused(Bytes) { ZanterBehaviourManager::s_RBMInstance->Pause(); }
void SessionMessages::OnGameUnpaused(Bytes) { ZanterBehaviourManager::s_RBMInstance->Unpause(); }

void SessionMessages::OnPostRematchRequest(const PostRematchRequestMessageData& request) {
  EventsContainer::Network::FireServerPostRematchRequest(request);
}

void SessionMessages::OnTwitchCommand(const TwitchCommand& command) {
  EventsContainer::Twitch::FireTwitchCommandEvent(command);
}

}  // namespace Zanter
