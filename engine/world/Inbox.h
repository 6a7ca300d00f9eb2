#pragma once
#include <functional>
#include <mutex>
#include <vector>

namespace Engine {

/// How other threads reach the main one: what they post runs there, in the order in which it came, once a frame.
class Inbox {
public:
  /// Any thread.
  void Post(std::function<void()> work);
  /// Main thread. What is posted meanwhile waits for the next time; an error in one piece of work harms no other.
  void Deliver();

private:
  std::mutex m_lock;
  std::vector<std::function<void()>> m_waiting, m_delivering;
};

}  // namespace Engine
