#pragma once
#include "shared/netcode/replication/NetworkedState.h"

namespace Zanter {

/// State of a trigger zone, which can only be active or inactive.
struct TriggerZoneMessageData final : NetworkedState<TriggerZoneMessageData> {
  template <class Packet> void OnSerialize(Packet&) {}
};

}  // namespace Zanter
