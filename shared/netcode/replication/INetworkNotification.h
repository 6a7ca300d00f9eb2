#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Something that has happened once in the match, such as a kill. The server repeats it in several snapshots, so that
/// it arrives; its id tells who has heard of it.
class INetworkNotification : public ZanterMessageData {
public:
  int32_t m_NotificationId = 0;

  int32_t GetNotificationId() const { return m_NotificationId; }
  /// The place of its class in the directory, by which a snapshot names it.
  virtual int32_t DirectoryIndex() const = 0;
  virtual void FireNotificationReceived() const = 0;
};

}  // namespace Zanter
