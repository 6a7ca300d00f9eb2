#include "engine/world/ThreadPool.h"

#include "engine/log/Log.h"
#include "engine/text/Format.h"

#include <system_error>

namespace Engine {

ThreadPool::ThreadPool(int threads) {
  m_threads.reserve(size_t(threads));
  try {
    for (int i = 0; i < threads; ++i) m_threads.emplace_back([this] { Run(); });
  } catch (const std::system_error& error) {
    Log(LogKind::Warning,
        Format("Only {0} of {1} threads could be created: {2}", m_threads.size(), threads, error.what()));
  }
}

ThreadPool::~ThreadPool() {
  std::lock_guard lock(m_lock);
  m_ending = true;
  m_changed.notify_all();
}

void ThreadPool::Enqueue(std::function<void()> work) {
  if (m_threads.empty()) return work();
  std::lock_guard lock(m_lock);
  m_waiting.push(std::move(work));
  m_changed.notify_one();
}

void ThreadPool::Run() {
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
