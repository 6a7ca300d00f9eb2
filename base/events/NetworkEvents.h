#pragma once
#include "base/events/EventsContainer.h"
#include "base/logging/Logs.h"
#include "base/results/ZanterResult.h"
#include "engine/type/Value.h"

#include <cstdint>
#include <map>
#include <string>

namespace Zanter {

class GameModeBlueprintBase;
class PawnProto;
class PlayerBHV;
struct ConnectionInfo;
struct KelvoFriendList;
struct MatchMakingEndMatchData;
struct PostRematchRequestMessageData;

/// Events about the connection to the game server, and about which pawn the player controls.
struct EventsContainer::Network {
  static inline HubEvent<> StartDone;
  static void FireStartDone() { StartDone.Fire(); }
  static inline HubEvent<> StartFailed;
  static void FireStartFailed() { StartFailed.Fire(); }
  static inline HubEvent<> Stopped;
  static void FireStopped() { Stopped.Fire(); }
  static inline HubEvent<const ConnectionInfo&> Connected;
  static void FireConnected(const ConnectionInfo& connection) { Connected.Fire(connection); }
  static inline HubEvent<const ConnectionInfo&> Disconnecting;
  static void FireDisconnecting(const ConnectionInfo& connection) { Disconnecting.Fire(connection); }
  static inline HubEvent<const ConnectionInfo&> Disconnected;
  static void FireDisconnected(const ConnectionInfo& connection) { Disconnected.Fire(connection); }
  static inline HubEvent<GameModeBlueprintBase*, Node*> GameModeSpawned;
  static void FireGameModeSpawned(GameModeBlueprintBase* gameModeBlueprint, Node* gameMode) {
    GameModeSpawned.Fire(gameModeBlueprint, gameMode);
  }
  static inline HubEvent<PlayerBHV*> PlayerEntityReady;
  static void FirePlayerEntityReady(PlayerBHV* player) { PlayerEntityReady.Fire(player); }
  static inline HubEvent<> AllPlayersReady;
  static void FireAllPlayersReady() { AllPlayersReady.Fire(); }
  static inline HubEvent<bool> ClientStartConnectionTimeoutExpired;
  static void FireClientStartConnectionTimeoutExpired(bool wasConnected) {
    ClientStartConnectionTimeoutExpired.Fire(wasConnected);
  }
  static inline HubEvent<const std::string&> ClientConnectFailed;
  static void FireClientConnectFailed(const std::string& errorMessage) { ClientConnectFailed.Fire(errorMessage); }
  static inline HubEvent<const std::string&, const ZanterResult&> ClientConnectRefused;
  static void FireClientConnectRefused(const std::string& errorMessage, const ZanterResult& zanterResult) {
    ClientConnectRefused.Fire(errorMessage, zanterResult);
  }
  static inline HubEvent<int32_t, int32_t> ServerConnectionsUpdated;
  static void FireServerConnectionsUpdated(int32_t currentConnectionsCount, int32_t expectedConnectionsCount) {
    ServerConnectionsUpdated.Fire(currentConnectionsCount, expectedConnectionsCount);
  }
  static inline HubEvent<const std::string&> ServerArenaLoadingStarted;
  static void FireServerArenaLoadingStarted(const std::string& arenaName) { ServerArenaLoadingStarted.Fire(arenaName); }
  static inline HubEvent<const PostRematchRequestMessageData&> ServerPostRematchRequest;
  static void FireServerPostRematchRequest(const PostRematchRequestMessageData& messageData) {
    ServerPostRematchRequest.Fire(messageData);
  }
  static inline HubEvent<PawnProto*> ControlGivenToPlayer;
  static void FireControlGivenToPlayer(PawnProto* pawn) { ControlGivenToPlayer.Fire(pawn); }
  static inline HubEvent<> ControlReleased;
  static void FireControlReleased() { ControlReleased.Fire(); }
};

/// Events of the online services.
struct EventsContainer::Online {
  static inline HubEvent<const ZanterResult&> MatchMakingTicketCanceled;
  static void FireMatchMakingTicketCanceled(const ZanterResult& result) { MatchMakingTicketCanceled.Fire(result); }
  static inline HubEvent<bool, const MatchMakingEndMatchData&> EndMatchSessionNotification;
  static void FireEndMatchSessionNotification(bool success, const MatchMakingEndMatchData& matchMakingEndMatchData) {
    EndMatchSessionNotification.Fire(success, matchMakingEndMatchData);
  }
  static inline HubEvent<Logs::Level, const std::string&> LoginLogMessage;
  static void FireLoginLogMessage(Logs::Level severity, const std::string& message) {
    LoginLogMessage.Fire(severity, message);
  }
  static inline HubEvent<Logs::Level, const std::string&> LogoutLogMessage;
  static void FireLogoutLogMessage(Logs::Level severity, const std::string& message) {
    LogoutLogMessage.Fire(severity, message);
  }
  static inline HubEvent<const std::map<std::string, Value>&> LoginProfileLoaded;
  static void FireLoginProfileLoaded(const std::map<std::string, Value>& profile) { LoginProfileLoaded.Fire(profile); }
  static inline HubEvent<> LogoutSessionDestroyed;
  static void FireLogoutSessionDestroyed() { LogoutSessionDestroyed.Fire(); }
  static inline HubEvent<const std::string&, const std::string&> QuestCompleteNotification;
  static void FireQuestCompleteNotification(const std::string& questName, const std::string& completionMessage) {
    QuestCompleteNotification.Fire(questName, completionMessage);
  }
  static inline HubEvent<const KelvoFriendList&> FriendListUpdated;
  static void FireFriendListUpdated(const KelvoFriendList& friendList) { FriendListUpdated.Fire(friendList); }
};

}  // namespace Zanter
