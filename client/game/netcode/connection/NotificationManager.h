#pragma once
#include "client/game/netcode/connection/NotificationListener.h"

#include <typeindex>
#include <unordered_map>
#include <vector>

namespace Zanter {

/// Distributes messages of the connection to listeners by the message's class. Each message stays in the listener's
/// queue until the listener fetches it, so listeners can poll at any later time.
class NotificationManager {
public:
  NotificationManager();

  /// A class must be registered before listeners can be attached to it.
  template <class T> void RegisterNotificationClass() { m_listenersByClassNameHash[typeid(T)]; }
  template <class T> void Attach(NotificationListener& listener) { Attach(typeid(T), listener); }
  template <class T> void Detach(NotificationListener& listener) { Detach(typeid(T), listener); }

  /// Queues the notification for all listeners of exactly this class; base classes don't count.
  void Push(const NotificationListener::Notification& notification);

private:
  using Listeners = std::vector<NotificationListener*>;

  void Attach(const std::type_info& type, NotificationListener& listener);
  void Detach(const std::type_info& type, NotificationListener& listener);
  Listeners* Find(const std::type_info& type, std::string_view complaint);

  std::unordered_map<std::type_index, Listeners> m_listenersByClassNameHash;
};

}  // namespace Zanter
