#include "client/match/GameManager.h"

#include "client/foundation/events/GameplayEvents.h"
#include "client/netcode/ZanterNetworkManager.h"
#include "client/netcode/messages/GivePlayerControlMessageData.h"
#include "client/netcode/messages/MatchEndDominationMessageData.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/boot/Main.h"

namespace Zanter {
namespace {

/// So many ticks does a command need to be there in time, on any playable line.
constexpr int32_t CommandLead = 10;

ZanterNetworkManager& Connection() { return Main::Instance->NetworkManager(); }

}  // namespace

void GameManager::InitializeGameManager() {
  m_notifications.Initialize();
  m_token.Initialize(m_options.m_NumberOfTeams, GameModeDominationStateToken::ManagedTypes);
  EventsContainer::Gameplay::FireGameManagerReady(this);
}

void GameManager::DestroyGameManager() {
  EventsContainer::Gameplay::FireGameManagerDestroyed(this);
  m_notifications.Shutdown();
  m_templatePools.DestroyPools();
  m_networkObjects.Shutdown();
}

void GameManager::InitializePools() { m_templatePools.InitializePools(GetWorld(), {}); }

void GameManager::CommitNetworkObjects() {
  m_networkObjects.Commit();
  Connection().Tables().LogForMatch("Client", Connection().Reader().m_Context.m_Positions, m_networkObjects.Ids());
}

void GameManager::GiveControlToPlayer(const GivePlayerControlMessageData& control) {
  m_localPawn = control.m_networkID;
}

void GameManager::HandleMatchEndedMessage(Bytes bytes) {
  MatchEndDominationMessageData end;
  if (!end.Read(bytes, Connection().Reader())) return;
  EndMatchResults& results = Main::Instance->DataManager().m_LastEndMatchResults;
  results.m_ListOfWinningTeams = end.m_WinningTeams;
  results.m_elapsedTime = end.m_ElapsedTime;
  results.m_TimePerNumberOfControlZonesCaptured = end.m_TimePerNumberOfControlZonesCaptured;
  results.m_playerNetworkId = m_localPawn;
  results.m_playerTeam = m_localPawn ? Main::Instance->DataManager().m_lastGameStartConfig.m_playerTeam : 255;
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
