#pragma once
#include <condition_variable>
#include <functional>
#include <mutex>
#include <queue>
#include <thread>
#include <vector>

namespace Engine {

/// A few threads for work that would hold up a frame. Ending them waits for what they are doing and drops the rest.
/// Where the system refuses threads, those that it gave do the work, or else the caller.
class Workers {
public:
  explicit Workers(int threads);
  ~Workers();
  /// Any thread. The work handles its own errors.
  void Do(std::function<void()> work);

private:
  void Run();

  std::mutex m_lock;
  std::condition_variable m_changed;
  std::queue<std::function<void()>> m_waiting;
  bool m_ending = false;
  std::vector<std::jthread> m_threads;
};

}  // namespace Engine
