#pragma once
#include "shared/netcode/replication/INetworkNotification.h"

#include <memory>
#include <span>
#include <vector>

namespace Zanter {

/// Reads notifications from snapshots, and raises the event of each notification once. Each match has its own manager.
class NetworkNotificationManager {
public:
  NetworkNotificationManager();

  void Initialize() { m_LastProcessedNotificationId = -1; }
  void Shutdown() { Initialize(); }

  /// Reads the last part of a snapshot. Notifications with an id up to that of the last processed one are ignored.
  void ReceiveNotifications(ZanterPacketReader& packet);
  /// Writes the same part on the server. The notifications must be sorted from oldest to newest.
  static void WriteNotifications(ZanterPacketWriter& packet, std::span<INetworkNotification* const> notifications);

private:
  std::vector<std::unique_ptr<INetworkNotification>> m_NotificationDirectory;  // one reused object of each class
  int32_t m_LastProcessedNotificationId = -1;
};

}  // namespace Zanter
