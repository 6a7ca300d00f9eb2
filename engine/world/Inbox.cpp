#include "engine/world/Inbox.h"

#include "engine/log/Log.h"

namespace Engine {

void Inbox::Post(std::function<void()> work) {
  std::lock_guard lock(m_lock);
  m_waiting.push_back(std::move(work));
}

void Inbox::Deliver() {
  {
    std::lock_guard lock(m_lock);
    m_delivering.swap(m_waiting);
  }
  for (auto& work : m_delivering) {
    try {
      work();
    } catch (...) { LogCurrentException(); }
  }
  m_delivering.clear();
}

}  // namespace Engine
