#pragma once
#include "shared/netcode/codec/ZanterMessageGroupIds.h"
#include "shared/netcode/messages/match/CameraOverrideMessageData.h"
#include "shared/netcode/messages/match/GameModeMatchInfoMessageData.h"
#include "shared/netcode/messages/match/GivePlayerControlMessageData.h"
#include "shared/netcode/messages/match/PawnSuspensionMessageData.h"
#include "shared/netcode/messages/pawn/DroneStateMessageData.h"
#include "shared/netcode/messages/session/ArenaStartConfigMessageData.h"
#include "shared/netcode/messages/session/PingMessageData.h"
#include "shared/netcode/messages/session/PlayerReadyToDropInMessageData.h"
#include "shared/netcode/messages/session/PostRematchRequestMessageData.h"
#include "shared/netcode/messages/session/ServerConnectionsUpdatedMessageData.h"
#include "shared/netcode/messages/session/VersionMessageData.h"
#include "shared/streaming/TwitchCommand.h"

namespace Zanter {

class GameManager;
class ZanterNetworkManager;

/// Acts on what the server sends; the table in the source file lists all of it. A message that can't be read is logged
/// and dropped whole.
class MessageDispatch {
public:
  MessageDispatch(ZanterNetworkManager& manager, ZanterPacketReader& reader) : m_manager(manager), m_reader(reader) {}

  void Handle(ZanterMessageGroupIds id, Bytes bytes);

private:
  struct Entry;
  static const Entry s_entries[];

  void OnConnectionsUpdated(Bytes);
  void OnArenaLoaded(Bytes);
  void OnMatchEnded(Bytes);
  void OnPlayerReadyToDropIn(Bytes);
  void OnPostRematchRequest(Bytes);
  void OnTwitchCommand(Bytes);
  void OnGamePaused(Bytes);
  void OnGameUnpaused(Bytes);
  void OnGameStateUpdated(Bytes);
  void OnAllPlayersReady(Bytes);
  void OnGivePlayerControl(Bytes);
  void OnSpawnNpc(Bytes);
  void OnSuspendPawn(Bytes);
  void OnDroneState(Bytes);
  void OnCameraOverride(Bytes);
  void OnGameModeParameters(Bytes);
  void OnReceivedHonorReward(Bytes);
  void OnVotedContinueAsGroup(Bytes);
  /// For what is only read, so that a broken one is told of.
  template <class T> void OnUnused(Bytes bytes) {
    T message;
    Read(message, bytes);
  }
  void OnPing(Bytes);
  void OnPong(Bytes);
  void OnVersionInfo(Bytes);

  bool Read(ZanterMessageData& message, Bytes bytes);
  /// None outside of a match: what needs one is dropped then.
  Ref<GameManager> Match() const;

  ZanterNetworkManager& m_manager;
  ZanterPacketReader& m_reader;
  ZanterMessageGroupIds m_id{};  // of the message that is being handled

  // Read into again and again.
  ServerConnectionsUpdatedMessageData m_connectionsUpdated;
  ArenaStartConfigMessageData m_arenaStartConfig;
  PlayerReadyToDropInMessageData m_playerReadyToDropIn;
  PostRematchRequestMessageData m_postRematchRequest;
  TwitchCommand m_twitchCommand;
  GivePlayerControlMessageData m_givePlayerControl;
  PawnSuspensionMessageData m_pawnSuspension;
  DroneStateMessageData m_droneState;
  CameraOverrideMessageData m_cameraOverride;
  GameModeMatchInfoMessageData m_gameModeMatchInfo;
  PingMessageData m_ping;
  VersionMessageData m_version;
};

}  // namespace Zanter
