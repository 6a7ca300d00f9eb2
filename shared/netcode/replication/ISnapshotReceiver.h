#pragma once
#include "shared/netcode/messages/match/RespawnMessageData.h"
#include "shared/netcode/messages/pawn/ProtoStateRemoteMessageData.h"

namespace Zanter {

/// What a snapshot changes beside the receiver's own pawn: the client's match. The calls come in this order, each with
/// what has just been read; what is broken isn't handed out, nor anything behind it. Objects are used again for the
/// next snapshot: copy what is to stay.
class ISnapshotReceiver {
public:
  virtual ~ISnapshotReceiver() = default;

  virtual void ReceiveProtoStateMessageData(const ProtoStateRemoteMessageData& other) = 0;
  /// The game mode reads its state. It holds once ApplyState is called.
  virtual void ReadToken(ZanterPacketReader& packet) = 0;
  virtual void ApplyState(const RespawnMessageData& respawns) = 0;

  /// False before the match knows its objects. The rest of the snapshot isn't read then.
  virtual bool AreManagersInitialized() const = 0;
  virtual void ReadAndApplyNetworkObjectMessageData(ZanterPacketReader& packet) = 0;
  virtual void ReadAndApplyNetworkNotifications(ZanterPacketReader& packet) = 0;
};

}  // namespace Zanter
