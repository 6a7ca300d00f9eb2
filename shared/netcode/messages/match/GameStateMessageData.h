#pragma once
#include "shared/netcode/messages/pawn/ProtoStateLocalMessageData.h"
#include "shared/netcode/messages/session/PingMessageData.h"
#include "shared/netcode/replication/INetworkNotification.h"
#include "shared/netcode/replication/INetworkedState.h"
#include "shared/netcode/replication/ISnapshotReceiver.h"

#include <span>

namespace Zanter {

/// A snapshot: the whole match at one server tick, as one client needs it. Message 10010.
///
/// The client keeps the bytes of the newest one, whose first 32 bits are its tick, and reads it once in a command tick.
/// The server fills the fields and writes it.
class GameStateMessageData {
public:
  PingMessageData m_PingFromServer, m_PongForClient;
  ProtoStateLocalMessageData m_ProtoStateLocalMessageData;  // the receiver's own pawn
  RespawnMessageData m_RespawnMessageData;

  static int32_t ReadServerTick(ZanterPacketReader& packet) { return int32_t(packet.Read(32)); }
  // After the tick, the client reads its own part into the fields, and then hands out the rest. Both log an error and
  // return false when their part is broken; nothing behind that can be read.
  [[nodiscard]] bool ReadOwnState(ZanterPacketReader& packet, int32_t serverTick);
  bool ReadAndApplyState(ZanterPacketReader& packet, ISnapshotReceiver& match);

  /// What a snapshot holds beside the fields.
  struct Others {
    std::span<ProtoStateRemoteMessageData> m_pawns;  // all but the receiver's own, 127 at most
    ZanterMessageData& m_gameModeToken;
    std::span<INetworkedState* const> m_networkObjects;  // by rising id
    std::span<INetworkNotification* const> m_notifications;
  };
  void Write(ZanterPacketWriter& packet, int32_t serverTick, const Others& others);

private:
  static constexpr int NumBitsMaxRemotePlayers = 7;
  enum Section { OwnPawn, OtherPawns, Respawns, GameModeToken, NetworkFramework, SectionCount };

  template <class Packet> void Enter(Packet& packet, Section section);
  bool IsBroken(const ZanterPacketReader& packet, const char* part) const;
  void WriteSections(ZanterPacketWriter& packet, const Others& others);

  int32_t m_ServerTick = 0;
  SectionOffsets<SectionCount> m_Sections;
  ProtoStateRemoteMessageData m_ProtoStateRemoteMessageData;  // every other pawn, one after the other
};

}  // namespace Zanter
