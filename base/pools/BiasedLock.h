#pragma once
#include <atomic>
#include <mutex>
#include <thread>

namespace Zanter {

/// A re-entrant lock that costs the thread that made it next to nothing, and the others a system call. For what nearly
/// always belongs to the main thread, yet must bear a visitor.
///
/// The home thread only raises its flag and looks whether a visitor's is up. That would not be enough by itself, as a
/// processor may look before its own flag can be seen. So a visitor raises its flag, makes the kernel run a memory
/// barrier on every thread, and waits until the home flag is down: after that barrier, each sees the other's flag.
class BiasedLock {
public:
  BiasedLock();

  void lock() {
    if (std::this_thread::get_id() != m_home) return Visit();
    m_inside.store(m_inside.load(std::memory_order_relaxed) + 1, std::memory_order_relaxed);
    BarrierOfHome();
    if (m_visitors.load(std::memory_order_acquire)) [[unlikely]]
      WaitForVisitors();
  }
  void unlock() {
    if (std::this_thread::get_id() != m_home) return Leave();
    m_inside.store(m_inside.load(std::memory_order_relaxed) - 1, std::memory_order_release);
  }

private:
  static void BarrierOfHome() {
    if (s_kernelHelps) [[likely]] {
      std::atomic_signal_fence(std::memory_order_seq_cst);  // the compiler keeps the order; visitors see to the rest
    } else {
      std::atomic_thread_fence(std::memory_order_seq_cst);
    }
  }
  void WaitForVisitors();
  void Visit();
  void Leave();

  static const bool s_kernelHelps;
  const std::thread::id m_home;
  std::atomic<int> m_inside = 0;    // how often the home thread is in; only it writes
  std::atomic<int> m_visitors = 0;  // how often a visitor is in, guarded by the lock between visitors
  std::recursive_mutex m_amongVisitors;
};

}  // namespace Zanter
