#pragma once
#include "shared/netcode/replication/INetworkNotification.h"

#include <memory>
#include <span>
#include <vector>

namespace Zanter {

/// Hands out the notifications of the snapshots, each once. One for each match.
class NetworkNotificationManager {
public:
  NetworkNotificationManager();

  void Initialize() { m_LastProcessedNotificationId = -1; }
  void Shutdown() { Initialize(); }

  /// Reads the last part of a snapshot. A notification that is older than one that was handed out counts as known.
  void ReceiveNotifications(ZanterPacketReader& packet);
  /// What the server writes there, oldest first.
  static void WriteNotifications(ZanterPacketWriter& packet, std::span<INetworkNotification* const> notifications);

private:
  std::vector<std::unique_ptr<INetworkNotification>> m_NotificationDirectory;  // one of each class, by name
  int32_t m_LastProcessedNotificationId = -1;
};

}  // namespace Zanter
