#pragma once
#include "shared/netcode/replication/INetworkNotification.h"

#include <memory>
#include <vector>

namespace Zanter::Server {

/// Notifications on their way to one client. Because snapshots can get lost, each notification is repeated until the
/// client has applied a snapshot that contains it.
class NotificationQueue {
public:
  using Notification = std::shared_ptr<INetworkNotification>;

  /// Adds a notification. Ids must increase from one notification to the next.
  void Add(Notification notification) { m_waiting.push_back({std::move(notification)}); }
  /// Collects the notifications for the snapshot of this tick, oldest first. `acknowledgedTick` is the tick of the
  /// newest snapshot that the client has applied.
  void CollectFor(int32_t tick, int32_t acknowledgedTick, std::vector<INetworkNotification*>& to);

private:
  struct Waiting {
    Notification m_notification;
    int32_t m_firstTick = 0;  // tick of the first snapshot that contained it; 0: none yet
  };
  std::vector<Waiting> m_waiting;
};

}  // namespace Zanter::Server
