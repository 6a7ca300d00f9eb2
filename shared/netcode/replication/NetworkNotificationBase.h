#pragma once
#include "engine/event/Event.h"
#include "shared/netcode/replication/INetworkNotification.h"

namespace Zanter {

/// Base of the notifications. T is the notification itself and lists its fields in `OnSerialize`; `Index` is its place
/// in the directory (NetworkNotificationManager.h).
template <class T, int32_t Index> class NetworkNotificationBase : public Message<T, INetworkNotification> {
public:
  static constexpr int32_t s_index = Index;
  /// Handlers copy what they keep: the next one of this class is read into the same object.
  static inline Event<const T&> NotificationReceivedEvent;

  int32_t DirectoryIndex() const override { return Index; }
  void FireNotificationReceived() const override { NotificationReceivedEvent.Raise(static_cast<const T&>(*this)); }
  void CopyTo(T& destination) const { destination = static_cast<const T&>(*this); }

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeInt(this->m_NotificationId);
    static_cast<T*>(this)->OnSerialize(packet);
  }
};

}  // namespace Zanter
