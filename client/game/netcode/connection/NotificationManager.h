#pragma once
#include "client/game/netcode/connection/NotificationListener.h"

#include <typeindex>
#include <unordered_map>
#include <vector>

namespace Zanter {

/// Hands messages of the connection to those who wait for their class, and may only look for them later. What was
/// pushed for a listener stays in its queue until it is fetched.
class NotificationManager {
public:
  NotificationManager();

  /// Only registered classes can be listened to.
  template <class T> void RegisterNotificationClass() { m_listenersByClassNameHash[typeid(T)]; }
  template <class T> void Attach(NotificationListener& listener) { Attach(typeid(T), listener); }
  template <class T> void Detach(NotificationListener& listener) { Detach(typeid(T), listener); }

  /// To every listener of exactly this class.
  void Push(const NotificationListener::Notification& notification);

private:
  using Listeners = std::vector<NotificationListener*>;

  void Attach(const std::type_info& type, NotificationListener& listener);
  void Detach(const std::type_info& type, NotificationListener& listener);
  Listeners* Find(const std::type_info& type, std::string_view complaint);

  std::unordered_map<std::type_index, Listeners> m_listenersByClassNameHash;
};

}  // namespace Zanter
