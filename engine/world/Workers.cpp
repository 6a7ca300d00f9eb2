#include "engine/world/Workers.h"

namespace Engine {

Workers::Workers(int threads) {
  for (int i = 0; i < threads; ++i) m_threads.emplace_back([this] { Run(); });
}

Workers::~Workers() {
  std::lock_guard lock(m_lock);
  m_ending = true;
  m_changed.notify_all();
}

void Workers::Do(std::function<void()> work) {
  std::lock_guard lock(m_lock);
  m_waiting.push(std::move(work));
  m_changed.notify_one();
}

void Workers::Run() {
  while (true) {
    std::function<void()> work;
    {
      std::unique_lock lock(m_lock);
      m_changed.wait(lock, [this] { return m_ending || !m_waiting.empty(); });
      if (m_ending) return;
      work = std::move(m_waiting.front());
      m_waiting.pop();
    }
    work();
  }
}

}  // namespace Engine
