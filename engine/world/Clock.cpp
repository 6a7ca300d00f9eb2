#include "engine/world/Clock.h"

#include <thread>

namespace Engine {

double SystemClock::Now() const {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

std::chrono::system_clock::time_point SystemClock::Date() const { return std::chrono::system_clock::now(); }

void SystemClock::Sleep(double seconds) {
  if (seconds > 0) std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

std::chrono::system_clock::time_point SteppedClock::Date() const {
  const auto begin = std::chrono::sys_days(std::chrono::year(2024) / 1 / 1) + std::chrono::hours(12);
  return begin + std::chrono::duration_cast<std::chrono::system_clock::duration>(std::chrono::duration<double>(m_now));
}

}  // namespace Engine
