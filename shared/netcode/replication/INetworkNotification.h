#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// A single event of a match, such as a kill. The server repeats it in several snapshots, in case one is lost. The id
/// shows the client whether it has already received the event.
class INetworkNotification : public ZanterMessageData {
public:
  int32_t m_NotificationId = 0;

  int32_t GetNotificationId() const { return m_NotificationId; }
  /// Index of the class in the notification directory, by which snapshots identify it.
  virtual int32_t DirectoryIndex() const = 0;
  virtual void FireNotificationReceived() const = 0;
};

}  // namespace Zanter
