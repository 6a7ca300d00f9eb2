#pragma once
#include "shared/netcode/messages/pawn/ProtoStateLocalMessageData.h"
#include "shared/netcode/messages/session/PingMessageData.h"
#include "shared/netcode/replication/INetworkNotification.h"
#include "shared/netcode/replication/INetworkedState.h"
#include "shared/netcode/replication/ISnapshotReceiver.h"

#include <span>

namespace Zanter {

/// A snapshot: the state of the whole match at one server tick, for one client. Its message id is 10010.
///
/// The first 32 bits are the tick. The client stores only the newest snapshot, unparsed, and reads it during a command
/// tick. The server sets the fields and writes them.
class GameStateMessageData {
public:
  PingMessageData m_PingFromServer, m_PongForClient;
  ProtoStateLocalMessageData m_ProtoStateLocalMessageData;  // the receiver's own pawn
  RespawnMessageData m_RespawnMessageData;

  static int32_t ReadServerTick(ZanterPacketReader& packet) { return int32_t(packet.Read(32)); }
  // After reading the tick, the client calls ReadLocalState, which stores the client's own part in the fields, and then
  // ReadAndApplyState, which passes the rest to the match. If the data is invalid, both log an error and return false,
  // and the rest of the packet can't be read.
  [[nodiscard]] bool ReadLocalState(ZanterPacketReader& packet, int32_t serverTick);
  bool ReadAndApplyState(ZanterPacketReader& packet, ISnapshotReceiver& match);

  /// The parts of a snapshot that aren't stored in the fields.
  struct Others {
    std::span<ProtoStateRemoteMessageData> m_pawns;  // all except the receiver's own; at most 127
    ZanterMessageData& m_gameModeToken;
    std::span<INetworkedState* const> m_networkObjects;  // sorted by id
    std::span<INetworkNotification* const> m_notifications;
  };
  void Write(ZanterPacketWriter& packet, int32_t serverTick, const Others& others);

private:
  static constexpr int NumBitsMaxRemotePlayers = 7;
  enum Section { LocalPawn, RemotePawns, Respawns, GameModeToken, NetworkFramework, SectionCount };

  template <class Packet> void Enter(Packet& packet, Section section);
  bool IsBroken(const ZanterPacketReader& packet, const char* part) const;
  void WriteSections(ZanterPacketWriter& packet, const Others& others);

  int32_t m_ServerTick = 0;
  SectionOffsets<SectionCount> m_Sections;
  ProtoStateRemoteMessageData m_ProtoStateRemoteMessageData;  // reused for each of the other pawns
};

}  // namespace Zanter
