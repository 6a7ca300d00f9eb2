#pragma once
#include "shared/netcode/messages/match/RespawnMessageData.h"
#include "shared/netcode/messages/pawn/ProtoStateRemoteMessageData.h"

namespace Zanter {

/// Receives all parts of a snapshot except that about the client's own pawn. It is implemented by the client's match.
/// The functions are called in the order of their declaration, as soon as their part was read. Invalid data is never
/// passed on, nor anything after it. The objects are reused for the next snapshot, so make a copy of what you keep.
class ISnapshotReceiver {
public:
  virtual ~ISnapshotReceiver() = default;

  virtual void ReceiveProtoStateMessageData(const ProtoStateRemoteMessageData& other) = 0;
  /// Reads the state of the game mode. It takes effect with ApplyState.
  virtual void ReadToken(ZanterPacketReader& packet) = 0;
  virtual void ApplyState(const RespawnMessageData& respawns) = 0;

  /// Returns false until the match has created its networked objects. The rest of the snapshot is then skipped.
  virtual bool AreManagersInitialized() const = 0;
  virtual void ReadAndApplyNetworkObjectMessageData(ZanterPacketReader& packet) = 0;
  virtual void ReadAndApplyNetworkNotifications(ZanterPacketReader& packet) = 0;
};

}  // namespace Zanter
