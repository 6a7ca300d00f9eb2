#include "shared/netcode/messages/match/GameStateMessageData.h"

#include "shared/netcode/replication/NetworkNotificationManager.h"

namespace Zanter {

template <class Packet> void GameStateMessageData::Enter(Packet& packet, Section section) {
  static constexpr const char* names[] = {"Proto local message data", "Proto remote message data",
                                          "Respawn message data", "Game Mode Token data", "Network framework data"};
  m_Sections.Enter(packet, section, names[section],
                   "[{0}] Error in read position for [{1}]. Expected read position[{2}], Current[{3}].", m_ServerTick);
}

bool GameStateMessageData::IsBroken(const ZanterPacketReader& packet, const char* part) const {
  if (packet.HasOverrun()) Logs::LogError(Logs::Cat::NETWORK, "Snapshot {0} is broken in its {1}", m_ServerTick, part);
  return packet.HasOverrun();
}

bool GameStateMessageData::ReadLocalState(ZanterPacketReader& packet, int32_t serverTick) {
  m_ServerTick = m_ProtoStateLocalMessageData.m_ServerTick = serverTick;
  if (packet.m_Context.m_DebugData) {
    m_Sections.SerializeInternal(packet);
    m_ProtoStateLocalMessageData.m_Sections.SerializeInternal(packet);
  }
  m_Sections.Begin(packet);
  m_PingFromServer.SerializeInternal(packet);
  m_PongForClient.SerializeInternal(packet);
  if (IsBroken(packet, "time stamps")) return false;
  Enter(packet, LocalPawn);
  m_ProtoStateLocalMessageData.SerializeInternal(packet);
  return !IsBroken(packet, "local pawn");
}

bool GameStateMessageData::ReadAndApplyState(ZanterPacketReader& packet, ISnapshotReceiver& match) {
  Enter(packet, RemotePawns);
  for (uint32_t count = packet.Read(NumBitsMaxRemotePlayers); count-- > 0;) {
    m_ProtoStateRemoteMessageData.SerializeInternal(packet);
    if (IsBroken(packet, "remote pawns")) return false;
    match.ReceiveProtoStateMessageData(m_ProtoStateRemoteMessageData);
  }

  Enter(packet, Respawns);
  m_RespawnMessageData.SerializeInternal(packet);
  if (IsBroken(packet, "respawns")) return false;

  Enter(packet, GameModeToken);
  match.ReadToken(packet);
  if (IsBroken(packet, "game mode")) return false;
  match.ApplyState(m_RespawnMessageData);

  Enter(packet, NetworkFramework);
  if (packet.ReadBool()) {
    if (!match.AreManagersInitialized()) {
      Logs::LogWarning(Logs::Cat::GAMEPLAY, "Manager initialization out of sync.");
      return true;
    }
    match.ReadAndApplyNetworkObjectMessageData(packet);
    if (IsBroken(packet, "network objects")) return false;
    match.ReadAndApplyNetworkNotifications(packet);
  }
  return !IsBroken(packet, "notifications");
}

void GameStateMessageData::Write(ZanterPacketWriter& packet, int32_t serverTick, const Others& others) {
  packet.Write(32, uint32_t(serverTick));
  if (packet.m_Context.m_DebugData) {
    // The offsets come before the sections, but are known only after writing them. So the sections are written twice.
    const int here = packet.WritePos();
    WriteSections(packet, others);
    packet.RewindTo(here);
    m_Sections.SerializeInternal(packet);
    m_ProtoStateLocalMessageData.m_Sections.SerializeInternal(packet);
  }
  WriteSections(packet, others);
}

void GameStateMessageData::WriteSections(ZanterPacketWriter& packet, const Others& others) {
  m_Sections.Begin(packet);
  m_PingFromServer.SerializeInternal(packet);
  m_PongForClient.SerializeInternal(packet);
  Enter(packet, LocalPawn);
  m_ProtoStateLocalMessageData.SerializeInternal(packet);
  Enter(packet, RemotePawns);
  packet.Write(NumBitsMaxRemotePlayers, uint32_t(others.m_pawns.size()));
  for (ProtoStateRemoteMessageData& pawn : others.m_pawns) pawn.SerializeInternal(packet);
  Enter(packet, Respawns);
  m_RespawnMessageData.SerializeInternal(packet);
  Enter(packet, GameModeToken);
  others.m_gameModeToken.Serialize(packet);
  Enter(packet, NetworkFramework);
  packet.WriteBool(true);
  for (INetworkedState* state : others.m_networkObjects) state->Serialize(packet);
  NetworkNotificationManager::WriteNotifications(packet, others.m_notifications);
}

}  // namespace Zanter
