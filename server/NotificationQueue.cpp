#include "server/NotificationQueue.h"

namespace Zanter::Server {

void NotificationQueue::CollectFor(int32_t tick, int32_t acknowledgedTick, std::vector<INetworkNotification*>& to) {
  std::erase_if(m_waiting, [&](const Waiting& notice) {
    return notice.m_firstTick > 0 && notice.m_firstTick <= acknowledgedTick;
  });
  to.clear();
  for (Waiting& notice : m_waiting) {
    if (notice.m_firstTick == 0) notice.m_firstTick = tick;
    to.push_back(notice.m_notification.get());
  }
}

}  // namespace Zanter::Server
