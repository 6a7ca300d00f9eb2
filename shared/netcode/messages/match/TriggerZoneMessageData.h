#pragma once
#include "shared/netcode/replication/NetworkedState.h"

namespace Zanter {

/// A trigger zone is only switched on and off.
struct TriggerZoneMessageData final : NetworkedState<TriggerZoneMessageData> {
  template <class Packet> void OnSerialize(Packet&) {}
};

}  // namespace Zanter
