#include "client/game/netcode/connection/MessageDispatch.h"

#include "base/core/ZanterBehaviourManager.h"
#include "base/events/GameplayEvents.h"
#include "base/events/NetworkEvents.h"
#include "base/events/TwitchEvents.h"
#include "base/utils/FormatUtils.h"
#include "client/game/match/ending/PostMatchManager.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/netcode/connection/NotificationManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "shared/match/spawning/SpawningUtilities.h"
#include "shared/netcode/messages/session/ChatMessageDataBase.h"
#include "shared/netcode/messages/session/PlayerBotConversionMessageData.h"
#include "shared/netcode/messages/session/ReceivedHonorRewardMessageData.h"
#include "shared/netcode/messages/session/VotedContinueAsGroupMessageData.h"

#include <algorithm>

namespace Zanter {

using enum ZanterMessageGroupIds;

struct MessageDispatch::Entry {
  ZanterMessageGroupIds m_id;
  void (MessageDispatch::*m_handle)(Bytes);
};
const MessageDispatch::Entry MessageDispatch::s_entries[] = {
    {S2C_CONNECTIONS_UPDATED, &MessageDispatch::OnConnectionsUpdated},
    {S2C_ARENA_LOADED, &MessageDispatch::OnArenaLoaded},
    {S2C_MATCH_ENDED, &MessageDispatch::OnMatchEnded},
    {S2C_PLAYER_READY_TO_DROPIN, &MessageDispatch::OnPlayerReadyToDropIn},
    {S2C_POST_REMATCH_REQUEST, &MessageDispatch::OnPostRematchRequest},
    {S2C_TWITCH_COMMAND, &MessageDispatch::OnTwitchCommand},
    {S2C_GAME_PAUSED, &MessageDispatch::OnGamePaused},
    {S2C_GAME_UNPAUSED, &MessageDispatch::OnGameUnpaused},
    {S2C_GAME_STATE_UPDATED, &MessageDispatch::OnGameStateUpdated},
    {S2C_SPAWN_NPC, &MessageDispatch::OnSpawnNpc},
    {S2C_MATCH_START_ALL_PLAYER_READY, &MessageDispatch::OnAllPlayersReady},
    {S2C_GIVE_PLAYER_CONTROL, &MessageDispatch::OnGivePlayerControl},
    {S2C_SUSPEND_PAWN, &MessageDispatch::OnSuspendPawn},
    {S2C_RECEIVED_HONOR_REWARD, &MessageDispatch::OnReceivedHonorReward},
    {S2C_VOTED_CONTINUE_AS_GROUP, &MessageDispatch::OnVotedContinueAsGroup},
    {S2C_GAME_DRONE_STATE, &MessageDispatch::OnDroneState},
    {S2C_CAMERA_OVERRIDE, &MessageDispatch::OnCameraOverride},
    {S2C_GAMEMODE_CURRENT_PARAMETERS, &MessageDispatch::OnGameModeParameters},
    {S2C_CHAT_TO_CLIENT, &MessageDispatch::OnUnused<ChatServerToClientMessageData>},
    {S2C_PLAYER_CONVERTED_TO_BOT, &MessageDispatch::OnUnused<PlayerBotConversionMessageData>},
    {ALL_PING, &MessageDispatch::OnPing},
    {ALL_PONG, &MessageDispatch::OnPong},
    {ALL_VERSION_INFO, &MessageDispatch::OnVersionInfo},
};

void MessageDispatch::Handle(ZanterMessageGroupIds id, Bytes bytes) {
  const auto* entry = std::ranges::find(s_entries, id, &Entry::m_id);
  if (entry == std::end(s_entries)) return;
  m_id = id;
  try {
    (this->*entry->m_handle)(bytes);
  } catch (...) {
    Logs::LogWarning(Logs::Cat::NETWORK, "Exception occurred when processing message[{0}]", id);
    throw;
  }
}

bool MessageDispatch::Read(ZanterMessageData& message, Bytes bytes) {
  const bool isRead = message.Read(bytes, m_reader);
  if (!isRead) Logs::LogError(Logs::Cat::NETWORK, "Dropped {0}: its {1} bytes can't be read.", m_id, bytes.size());
  return isRead;
}

Ref<GameManager> MessageDispatch::Match() const {
  const Ref<GameManager> match = Main::Instance->GameManager();
  if (!match) Logs::LogWarning(Logs::Cat::NETWORK, "Dropped {0}: there is no match.", m_id);
  return match;
}

// Before the match ---------------------------------------------------------------------------------------------------

void MessageDispatch::OnConnectionsUpdated(Bytes bytes) {
  if (!Read(m_connectionsUpdated, bytes)) return;
  m_manager.SetConnections(m_connectionsUpdated);
  Main::Instance->m_ServerBuildVersion = m_connectionsUpdated.m_buildVersion;
  const int32_t current = m_connectionsUpdated.m_currentConnectionsCount;
  const int32_t expected = m_connectionsUpdated.m_expectedConnectionsCount;
  Logs::LogInfo(Logs::Cat::NETWORK,
                "ZanterNetworkManager.HandleReceivedBinaryMessages - Msg = {0} - State = {1}  -  Connected Clients "
                "Count = {2} / Expected Clients count = {3}",
                m_id, m_manager.CurrentStateName(), current, expected);
  EventsContainer::Network::FireServerConnectionsUpdated(current, expected);

  auto notification = std::make_shared<ServerConnectionsUpdatedMessageData>();
  notification->m_currentConnectionsCount = current;
  notification->m_expectedConnectionsCount = expected;
  Main::Instance->NotificationManager().Push(notification);
}

void MessageDispatch::OnArenaLoaded(Bytes bytes) {
  Logs::LogInfo(
      Logs::Cat::NETWORK,
      "ZanterNetworkManager.HandleReceivedBinaryMessages() - S2C_ARENA_LOADED - ClientNetworkFlow State = {0}",
      m_manager.CurrentStateName());
  if (!Read(m_arenaStartConfig, bytes)) return;
  m_arenaStartConfig.m_config.CopyTo(Main::Instance->DataManager().m_lastServerArenaStartConfig);
  m_manager.SetDebugData(m_arenaStartConfig.m_config.m_UseNetworkDebugData);
  Main::Instance->NotificationManager().Push(std::make_shared<ArenaStartConfigMessageData>(m_arenaStartConfig));
}

void MessageDispatch::OnPing(Bytes bytes) {
  if (Read(m_ping, bytes)) (void)m_manager.SendC2SZanterMessage(ALL_PONG, m_ping, false);
}

void MessageDispatch::OnPong(Bytes bytes) {
  if (Read(m_ping, bytes)) m_manager.PushPingPongInfo(m_ping);
}

void MessageDispatch::OnVersionInfo(Bytes bytes) {
  if (!Read(m_version, bytes)) return;
  const std::string own = Boot::Instance->VersionStampData().NetworkVersion();
  if (m_version.m_Version == own) {
    Logs::LogAlways(Logs::Cat::NETWORK, "Version check: Client connected to server on matching version[{0}]", own);
  } else {
    Logs::LogWarning(Logs::Cat::NETWORK, "Version check: Version mismatch -- Cient[{0}] Server[{1}]", own,
                     FormatUtils::OnOneLine(m_version.m_Version));
  }
}

// The match ----------------------------------------------------------------------------------------------------------

void MessageDispatch::OnAllPlayersReady(Bytes) { EventsContainer::Network::FireAllPlayersReady(); }

void MessageDispatch::OnGameModeParameters(Bytes bytes) {
  if (!Read(m_gameModeMatchInfo, bytes)) return;
  if (const auto match = Main::Instance->GameManager()) match->SetLocalGameOptions(m_gameModeMatchInfo);
}

void MessageDispatch::OnGivePlayerControl(Bytes bytes) {
  if (!Read(m_givePlayerControl, bytes)) return;
  if (const auto match = Match()) match->GiveControlToPlayer(m_givePlayerControl);
}

void MessageDispatch::OnSpawnNpc(Bytes bytes) {
  const auto npc = std::make_shared<SpawnInfoMessageData>();  // of its own, as its looks come later
  if (!Read(*npc, bytes)) return;
  if (const auto match = Match()) match->SpawnNpc(npc);
}

void MessageDispatch::OnSuspendPawn(Bytes bytes) {
  if (!Read(m_pawnSuspension, bytes)) return;
  const uint32_t pawn = m_pawnSuspension.m_PawnNetworkID;
  const Ref<GameManager> match = Main::Instance->GameManager();
  if (!match) return;
  m_pawnSuspension.m_Suspend ? SpawningUtilities::SuspendPawn(*match, pawn)
                             : SpawningUtilities::UnsuspendPawn(*match, pawn);
}

void MessageDispatch::OnDroneState(Bytes bytes) {
  if (!Read(m_droneState, bytes)) return;
  if (const auto match = Main::Instance->GameManager()) match->ReceiveDroneStateMessageData(m_droneState);
}

void MessageDispatch::OnCameraOverride(Bytes bytes) {
  if (!Read(m_cameraOverride, bytes)) return;
  if (const auto match = Main::Instance->GameManager()) match->ReceiveCameraOverrideMessageData(m_cameraOverride);
}

void MessageDispatch::OnGameStateUpdated(Bytes bytes) {
  m_manager.RecordSnapshot();
  if (const auto match = Main::Instance->GameManager()) match->ReceiveServerGameState(bytes);
}

void MessageDispatch::OnGamePaused(Bytes) { ZanterBehaviourManager::s_RBMInstance->Pause(); }
void MessageDispatch::OnGameUnpaused(Bytes) { ZanterBehaviourManager::s_RBMInstance->Unpause(); }

void MessageDispatch::OnPlayerReadyToDropIn(Bytes bytes) {
  Logs::LogInfo(Logs::Cat::GAMEPLAY, "ZanterNetworkManager.OnEvent() - S2C_PLAYER_READY_TO_DROPIN");
  if (!Read(m_playerReadyToDropIn, bytes)) return;
  EventsContainer::Network::FireAllPlayersReady();
  EventsContainer::Gameplay::FireMatchStarted();
  EventsContainer::Gameplay::FirePlayerDroppedIn(ServerPeer);
}

void MessageDispatch::OnMatchEnded(Bytes bytes) {
  Logs::LogInfo(Logs::Cat::GAMEPLAY, "ZanterNetworkManager.HandleReceivedBinaryMessages() - MatchEnded");
  if (const auto match = Match()) match->HandleMatchEndedMessage(bytes);
}

void MessageDispatch::OnPostRematchRequest(Bytes bytes) {
  if (Read(m_postRematchRequest, bytes)) {
    EventsContainer::Network::FireServerPostRematchRequest(m_postRematchRequest);
  }
}

void MessageDispatch::OnReceivedHonorReward(Bytes bytes) {
  ReceivedHonorRewardMessageData message;
  message.m_honorRewardType = HonorRewardType(-1);  // reading leaves it so for a kind that has no name
  PostMatchManager* postMatch = Main::Instance->PostMatchManager();
  if (postMatch && Read(message, bytes)) postMatch->HandleReceivedHonorReward(message);
}

void MessageDispatch::OnVotedContinueAsGroup(Bytes bytes) {
  VotedContinueAsGroupMessageData message;
  PostMatchManager* postMatch = Main::Instance->PostMatchManager();
  if (postMatch && Read(message, bytes)) postMatch->HandleVotedContinueAsGroup(message);
}

void MessageDispatch::OnTwitchCommand(Bytes bytes) {
  if (Read(m_twitchCommand, bytes)) EventsContainer::Twitch::FireTwitchCommandEvent(m_twitchCommand);
}

}  // namespace Zanter
