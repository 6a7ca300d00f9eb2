#pragma once
#include "shared/netcode/replication/NetworkNotificationBase.h"

namespace Zanter {

/// Sent when the server has set up the match and it is running.
struct GameManagerStartupPhaseEnded final : NetworkNotificationBase<GameManagerStartupPhaseEnded, 1> {
  template <class Packet> void OnSerialize(Packet&) {}
};

}  // namespace Zanter
