#include "base/pools/BiasedLock.h"

#include <linux/membarrier.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace Zanter {

const bool BiasedLock::s_kernelHelps = syscall(SYS_membarrier, MEMBARRIER_CMD_REGISTER_PRIVATE_EXPEDITED, 0, 0) == 0;

BiasedLock::BiasedLock() : m_home(std::this_thread::get_id()) {}

void BiasedLock::WaitForVisitors() {
  const int inside = m_inside.load(std::memory_order_relaxed);
  if (inside > 1) return;  // it was in before the visitor came, who waits
  while (m_visitors.load(std::memory_order_acquire)) {
    m_inside.store(0, std::memory_order_release);
    { const std::lock_guard turn(m_amongVisitors); }
    m_inside.store(1, std::memory_order_relaxed);
    std::atomic_thread_fence(std::memory_order_seq_cst);
  }
}

void BiasedLock::Visit() {
  m_amongVisitors.lock();
  m_visitors.store(m_visitors.load(std::memory_order_relaxed) + 1, std::memory_order_relaxed);
  std::atomic_thread_fence(std::memory_order_seq_cst);
  if (s_kernelHelps) syscall(SYS_membarrier, MEMBARRIER_CMD_PRIVATE_EXPEDITED, 0, 0);
  while (m_inside.load(std::memory_order_acquire)) std::this_thread::yield();
}

void BiasedLock::Leave() {
  m_visitors.store(m_visitors.load(std::memory_order_relaxed) - 1, std::memory_order_release);
  m_amongVisitors.unlock();
}

}  // namespace Zanter
