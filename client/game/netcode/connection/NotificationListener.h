#pragma once
#include <deque>
#include <memory>
#include "base/logging/Logs.h"

namespace Zanter {

class ZanterMessageData;

/// Keeps the notifications of a kind until somebody asks for them.
class NotificationListener {
public:
  using Notification = std::shared_ptr<const ZanterMessageData>;

  void Push(Notification notification) {
    if (!notification)
      return Logs::LogError(Logs::Cat::SYSTEM, "NotificationListener.Push() -> Invalid Notification instance!");
    m_notifications.push_back(std::move(notification));
  }
  /// The oldest one; none when there is none left.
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
