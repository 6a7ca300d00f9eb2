#include "client/game/netcode/connection/NotificationManager.h"

#include "base/logging/Logs.h"
#include "shared/netcode/messages/session/ArenaStartConfigMessageData.h"
#include "shared/netcode/messages/session/ServerConnectionsUpdatedMessageData.h"

#include <algorithm>

namespace Zanter {

NotificationManager::NotificationManager() {
  RegisterNotificationClass<ServerConnectionsUpdatedMessageData>();
  RegisterNotificationClass<ArenaStartConfigMessageData>();
}

NotificationManager::Listeners* NotificationManager::Find(const std::type_info& type, std::string_view complaint) {
  const auto found = m_listenersByClassNameHash.find(type);
  if (found != m_listenersByClassNameHash.end()) return &found->second;
  Logs::LogError(Logs::Cat::SYSTEM, "NotificationManager.{0}: {1}", complaint, ClassName(type));
  return nullptr;
}

void NotificationManager::Attach(const std::type_info& type, NotificationListener& listener) {
  if (Listeners* listeners = Find(type, "Attach() -> UNREGISTERED NOTIFICATION TYPE")) listeners->push_back(&listener);
}

void NotificationManager::Detach(const std::type_info& type, NotificationListener& listener) {
  if (Listeners* listeners = Find(type, "Detach() -> UNREGISTERED NOTIFICATION TYPE"))
    std::erase(*listeners, &listener);
}

void NotificationManager::Push(const NotificationListener::Notification& notification) {
  if (!notification)
    return Logs::LogError(Logs::Cat::SYSTEM, "NotificationManager.Push() -> Invalid Notification instance!");
  const ZanterMessageData& message = *notification;
  if (const Listeners* listeners = Find(typeid(message), "Push() -> UNREGISTERED NOTIFICATION")) {
    for (NotificationListener* listener : *listeners) listener->Push(notification);
  }
}

}  // namespace Zanter
