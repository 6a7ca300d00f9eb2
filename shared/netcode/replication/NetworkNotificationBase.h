#pragma once
#include "engine/event/Event.h"
#include "shared/netcode/replication/INetworkNotification.h"

namespace Zanter {

/// Base class of notifications. T is the derived class and lists its fields in `OnSerialize`. `Index` is its position
/// in the notification directory (see NetworkNotificationManager.cpp).
template <class T, int32_t Index> class NetworkNotificationBase : public Message<T, INetworkNotification> {
public:
  static constexpr int32_t s_index = Index;
  /// Listeners must copy the data that they keep, because the object is reused for the next notification of this class.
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
