#pragma once
#include <functional>
#include <mutex>
#include <vector>

namespace Engine {

/// Lets other threads run code on the main thread: posted functions run there once a frame, in the order of posting.
class Inbox {
public:
  /// Thread-safe.
  void Post(std::function<void()> work);
  /// Runs the posted functions. Main thread. Functions that are posted during this call run at the next one. An
  /// exception in one function is logged, and the others still run.
  void Deliver();

private:
  std::mutex m_lock;
  std::vector<std::function<void()>> m_waiting, m_delivering;
};

}  // namespace Engine
