#pragma once
#include "shared/netcode/replication/INetworkNotification.h"

#include <memory>
#include <vector>

namespace Zanter::Server {

/// Notifications on their way to one client. Snapshots get lost, so each notification is repeated until the client has
/// applied one that held it.
class Notices {
public:
  using Notification = std::shared_ptr<INetworkNotification>;

  /// Ids rise from one to the next.
  void Add(Notification notification) { m_waiting.push_back({std::move(notification)}); }
  /// What the snapshot of this tick holds, oldest first.
  void CollectFor(int32_t tick, int32_t acknowledgedTick, std::vector<INetworkNotification*>& to);

private:
  struct Waiting {
    Notification m_notification;
    int32_t m_firstTick = 0;  // of the first snapshot that held it; 0: none yet
  };
  std::vector<Waiting> m_waiting;
};

}  // namespace Zanter::Server
