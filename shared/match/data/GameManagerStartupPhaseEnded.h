#pragma once
#include "shared/netcode/replication/NetworkNotificationBase.h"

namespace Zanter {

/// The server's match is set up and runs.
struct GameManagerStartupPhaseEnded final : NetworkNotificationBase<GameManagerStartupPhaseEnded, 1> {
  template <class Packet> void OnSerialize(Packet&) {}
};

}  // namespace Zanter
