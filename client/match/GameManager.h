#pragma once
#include "client/foundation/core/ZanterBehaviour.h"
#include "client/match/GameModeBase.h"
#include "client/netcode/ISnapshotReceiver.h"
#include "client/netcode/NetworkNotificationManager.h"
#include "client/netcode/NetworkObjectManager.h"
#include "client/netcode/NetworkedTemplatePoolManager.h"
#include "client/netcode/messages/ControlInputMessageData.h"
#include "client/netcode/messages/GameStateMessageData.h"

namespace Zanter {

struct GameModeMatchInfoMessageData;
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
  void SpawnPlayersAndBots();
  void InitializePools();
  void CommitNetworkObjects();
  void RegisterNetworkObject(INetworkedState& state) { m_networkObjects.Add(state); }

  void SetLocalGameOptions(const GameModeMatchInfoMessageData& options);
  void GiveControlToPlayer(const GivePlayerControlMessageData& control);
  void ReceiveServerGameState(Bytes snapshot);
  void HandleMatchEndedMessage(Bytes message);

  /// None when the arena doesn't offer the mode of this match.
  Ref<GameModeBase> GameMode() const { return m_gameMode; }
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
  void ReadToken(ZanterPacketReader& packet) override { m_gameMode->ReadToken(packet); }
  void ApplyState(const RespawnMessageData&) override { m_gameMode->ApplyState(); }
  bool AreManagersInitialized() const override { return true; }
  void ReadAndApplyNetworkObjectMessageData(ZanterPacketReader& packet) override;
  void ReadAndApplyNetworkNotifications(ZanterPacketReader& packet) override;

  void SpawnGameMode();
  void SendCommands();

  NetworkObjectManager m_networkObjects;
  NetworkNotificationManager m_notifications;
  NetworkedTemplatePoolManager m_templatePools;
  Ref<GameModeBase> m_gameMode;

  GameStateMessageData m_gameState;
  Buffer m_snapshot;
  int32_t m_lastReceivedServerTick = -1, m_lastAppliedServerTick = -1;

  uint32_t m_localPawn = 0;  // its network id; 0: none
  ControlInputMessageData m_commands;
};

}  // namespace Zanter
