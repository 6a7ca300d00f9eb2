#include "shared/netcode/replication/NetworkNotificationManager.h"

#include "shared/match/data/ActivateObjectiveWidgetNotification.h"
#include "shared/match/data/GameManagerStartupPhaseEnded.h"
#include "shared/match/data/KillNotification.h"
#include "shared/match/effects/GameModeEffectListNotification.h"

#include <array>

namespace Zanter {
namespace {

/// All classes of notifications, sorted by name. The order must be the same on client and server.
template <class... T> struct Directory {
  static constexpr int32_t s_count = sizeof...(T);
  static_assert(std::array{T::s_index...} == std::array{0, 1, 2, 3});

  static std::vector<std::unique_ptr<INetworkNotification>> Make() {
    std::vector<std::unique_ptr<INetworkNotification>> all;
    (all.push_back(std::make_unique<T>()), ...);
    return all;
  }
};
using Notifications = Directory<ActivateObjectiveWidgetNotification, GameManagerStartupPhaseEnded,
                                GameModeEffectListNotification, KillNotification>;
constexpr CompressorInt m_NotificationDirectoryIndexCompressor{0, Notifications::s_count};

}  // namespace

NetworkNotificationManager::NetworkNotificationManager() : m_NotificationDirectory(Notifications::Make()) {}

void NetworkNotificationManager::ReceiveNotifications(ZanterPacketReader& packet) {
  int32_t count = 0;
  packet.SerializeCount(count, INT32_MAX);
  while (count-- > 0 && !packet.HasOverrun()) {
    int32_t index = 0;
    packet.SerializeInt(index, m_NotificationDirectoryIndexCompressor);
    if (index >= Notifications::s_count) return packet.SetOverrun();
    if (packet.HasOverrun()) return;
    INetworkNotification& notification = *m_NotificationDirectory[size_t(index)];
    notification.Serialize(packet);
    if (packet.HasOverrun() || notification.m_NotificationId <= m_LastProcessedNotificationId) continue;
    m_LastProcessedNotificationId = notification.m_NotificationId;
    notification.FireNotificationReceived();
  }
}

void NetworkNotificationManager::WriteNotifications(ZanterPacketWriter& packet,
                                                    std::span<INetworkNotification* const> notifications) {
  packet.SerializeInt(int32_t(notifications.size()));
  for (INetworkNotification* notification : notifications) {
    packet.SerializeInt(notification->DirectoryIndex(), m_NotificationDirectoryIndexCompressor);
    notification->Serialize(packet);
  }
}

}  // namespace Zanter
