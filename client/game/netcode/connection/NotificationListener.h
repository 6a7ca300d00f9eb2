#pragma once
#include <deque>
#include <memory>
#include "base/logging/Logs.h"

namespace Zanter {

class ZanterMessageData;

/// Queues the notifications of one class until they are fetched.
class NotificationListener {
public:
  using Notification = std::shared_ptr<const ZanterMessageData>;

  void Push(Notification notification) {
    if (!notification)
      return Logs::LogError(Logs::Cat::SYSTEM, "NotificationListener.Push() -> Invalid Notification instance!");
    m_notifications.push_back(std::move(notification));
  }
  /// Removes and returns the oldest notification, or null if the queue is empty.
  Notification GetNext() {
    if (m_notifications.empty()) return {};
    Notification next = std::move(m_notifications.front());
    m_notifications.pop_front();
    return next;
  }
  void Clear() { m_notifications.clear(); }

private:
  std::deque<Notification> m_notifications;
};

}  // namespace Zanter
