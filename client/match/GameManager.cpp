#include "client/match/GameManager.h"

#include "client/foundation/events/GameplayEvents.h"
#include "client/match/Arena.h"
#include "client/match/GameModeBlueprintBase.h"
#include "client/match/GameModeItemManager.h"
#include "client/netcode/ZanterNetworkManager.h"
#include "client/netcode/messages/GivePlayerControlMessageData.h"
#include "client/netcode/messages/SpawnInfoMessageData.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/boot/Loader.h"
#include "client/startup/boot/Main.h"
#include "client/startup/logging/Logs.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

/// So many ticks does a command need to be there in time, on any playable line.
constexpr int32_t CommandLead = 10;

ZanterNetworkManager& Connection() { return Main::Instance->NetworkManager(); }

}  // namespace

void GameManager::InitializeGameManager() {
  m_notifications.Initialize();
  SpawnGameMode();
  EventsContainer::Gameplay::FireGameManagerReady(this);
}

void GameManager::SpawnGameMode() {
  const Ref<Arena> arena = Main::Instance->Loader()->Arena();
  const GameModeType type = Main::Instance->DataManager().m_lastServerArenaStartConfig.m_gameMode;
  const Ref<GameModeBlueprintBase> blueprint = arena ? arena->GetGameModeBlueprintByType(type) : nullptr;
  if (blueprint) m_gameMode = GetWorld().Instantiate(blueprint->GameModeTemplate(), {.m_parent = &GetNode()});
}

/// There are no pawns yet, but each has its row on the scoreboard.
void GameManager::SpawnPlayersAndBots() {
  for (const auto& pawn : Main::Instance->DataManager().m_lastServerArenaStartConfig.m_playerSpawnInfos) {
    m_gameMode->RegisterForScore(pawn->m_networkId, pawn->m_team);
  }
}

void GameManager::DestroyGameManager() {
  EventsContainer::Gameplay::FireGameManagerDestroyed(this);
  m_notifications.Shutdown();
  m_templatePools.DestroyPools();
  m_networkObjects.Shutdown();
}

void GameManager::InitializePools() { m_templatePools.InitializePools(GetWorld(), {}); }

void GameManager::CommitNetworkObjects() {
  Main::Instance->GameModeItemManager().RegisterNetworkItems(m_networkObjects);
  m_networkObjects.Commit();
  Connection().Tables().LogForMatch("Client", Connection().Reader().m_Context.m_Positions, m_networkObjects.Ids());
}

void GameManager::GiveControlToPlayer(const GivePlayerControlMessageData& control) {
  m_localPawn = control.m_networkID;
}

void GameManager::SetLocalGameOptions(const GameModeMatchInfoMessageData& options) {
  if (m_gameMode) m_gameMode->SetLocalGameOptions(options);
}

void GameManager::HandleMatchEndedMessage(Bytes bytes) {
  if (m_gameMode) return m_gameMode->HandleMatchEndedMessage(bytes, Connection().Reader(), m_localPawn);
  Logs::LogWarning(Logs::Cat::GAMEMANAGER, "The match has ended without a game mode.");
  EventsContainer::Gameplay::FireMatchEnded();
}

// Snapshots ----------------------------------------------------------------------------------------------------------

void GameManager::ReceiveServerGameState(Bytes snapshot) {
  ZanterPacketReader& packet = Connection().Reader();
  packet.Unpack(snapshot);
  const int32_t tick = GameStateMessageData::ReadServerTick(packet);
  if (packet.HasOverrun() || tick <= m_lastAppliedServerTick) return;
  m_snapshot.assign(snapshot.begin(), snapshot.end());
  m_lastReceivedServerTick = tick;
}

void GameManager::OnUpdate(float) {
  if (!m_localPawn) return;
  if (m_lastReceivedServerTick > m_lastAppliedServerTick) {
    ZanterPacketReader& packet = Connection().Reader();
    packet.Unpack(m_snapshot);
    m_lastAppliedServerTick = GameStateMessageData::ReadServerTick(packet);
    m_gameState.ReadAndApplyState(packet, m_lastAppliedServerTick, *this);
  }
  SendCommands();
}

void GameManager::PushPingPongInfo(const PingMessageData& pongForClient, const PingMessageData& pingFromServer) {
  Connection().PushPingPongInfo(pongForClient, pingFromServer);
}

void GameManager::ReadAndApplyNetworkObjectMessageData(ZanterPacketReader& packet) {
  m_networkObjects.ReadMessageData(packet, m_lastAppliedServerTick);
}

void GameManager::ReadAndApplyNetworkNotifications(ZanterPacketReader& packet) {
  m_notifications.ReceiveNotifications(packet);
}

void GameManager::SendCommands() {
  ControlInputClass& newest = m_commands.m_ControlInputs.back();
  newest.ResetInputs();
  newest.m_ClientTick = m_lastAppliedServerTick + CommandLead;
  newest.m_AckknowledgedServerTick = m_lastAppliedServerTick;
  Connection().FillPingPongInfo(m_commands.m_PingFromClient, m_commands.m_PongForServer);
  (void)Connection().SendC2SZanterMessage(ZanterMessageGroupIds::C2S_CONTROLLER_INPUTS, m_commands, false);
}

}  // namespace Zanter
