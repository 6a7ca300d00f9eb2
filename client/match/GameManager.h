#pragma once
#include "client/foundation/core/ZanterBehaviour.h"
#include "client/match/GameModeDominationStateToken.h"
#include "client/netcode/ISnapshotReceiver.h"
#include "client/netcode/NetworkNotificationManager.h"
#include "client/netcode/NetworkObjectManager.h"
#include "client/netcode/NetworkedTemplatePoolManager.h"
#include "client/netcode/messages/ControlInputMessageData.h"
#include "client/netcode/messages/GameModeMatchInfoMessageData.h"
#include "client/netcode/messages/GameStateMessageData.h"

namespace Zanter {

struct GivePlayerControlMessageData;

/// The root of one match. Its node also carries the parts that a match needs, such as its announcer, and goes as a
/// whole.
///
/// It keeps the newest snapshot, applies it in the next frame, and answers with the player's commands. There are no
/// pawns yet, so nobody looks at what snapshots tell of them.
class GameManager : public ZanterBehaviour, private ISnapshotReceiver {
public:
  void InitializeGameManager();
  void DestroyGameManager();
  void SpawnPlayersAndBots() {}
  void InitializePools();
  void CommitNetworkObjects();
  void RegisterNetworkObject(INetworkedState& state) { m_networkObjects.Add(state); }

  void SetLocalGameOptions(const GameModeMatchInfoMessageData& options) { m_options = options; }
  void GiveControlToPlayer(const GivePlayerControlMessageData& control);
  void ReceiveServerGameState(Bytes snapshot);
  void HandleMatchEndedMessage(Bytes message);

  /// What the last snapshot told of the game mode.
  const GameModeDominationStateToken& StateToken() const { return m_token; }
  int32_t LastAppliedServerTick() const { return m_lastAppliedServerTick; }

  bool m_GhostActivated = false;

private:
  bool IsPauseable() const override { return true; }
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;

  void PushPingPongInfo(const PingMessageData& pongForClient, const PingMessageData& pingFromServer) override;
  void ReceiveProtoStateMessageData(const ProtoStateLocalMessageData&) override {}
  void ReceiveProtoStateMessageData(const ProtoStateRemoteMessageData&) override {}
  void ReadToken(ZanterPacketReader& packet) override { m_token.SerializeInternal(packet); }
  void ApplyState(const RespawnMessageData&) override { m_token.ApplyState(); }
  bool AreManagersInitialized() const override { return true; }
  void ReadAndApplyNetworkObjectMessageData(ZanterPacketReader& packet) override;
  void ReadAndApplyNetworkNotifications(ZanterPacketReader& packet) override;

  void SendCommands();

  NetworkObjectManager m_networkObjects;
  NetworkNotificationManager m_notifications;
  NetworkedTemplatePoolManager m_templatePools;
  GameModeMatchInfoMessageData m_options;

  GameStateMessageData m_gameState;
  Buffer m_snapshot;
  int32_t m_lastReceivedServerTick = -1, m_lastAppliedServerTick = -1;
  GameModeDominationStateToken m_token;

  uint32_t m_localPawn = 0;  // its network id; 0: none
  ControlInputMessageData m_commands;
};

}  // namespace Zanter
