#pragma once
#include <condition_variable>
#include <functional>
#include <mutex>
#include <queue>
#include <thread>
#include <vector>

namespace Engine {

/// A few threads for work that would delay a frame. The destructor waits for functions that are running and discards
/// those that are queued. If the system can't create all the threads, the existing ones do the work; if there are none,
/// Enqueue runs it on the calling thread.
class ThreadPool {
public:
  explicit ThreadPool(int threads);
  ~ThreadPool();
  /// Queues a function. Thread-safe. The function must catch its own exceptions.
  void Enqueue(std::function<void()> work);

private:
  void Run();

  std::mutex m_lock;
  std::condition_variable m_changed;
  std::queue<std::function<void()>> m_waiting;
  bool m_ending = false;
  std::vector<std::jthread> m_threads;
};

}  // namespace Engine
