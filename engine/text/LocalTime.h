#pragma once
#include <chrono>

namespace Engine {

/// What the clock on the wall shows, for names and lines that people read: `Format("{0:HH:mm}", ToLocalTime(date))`.
/// Without it dates are those of Greenwich.
std::chrono::local_time<std::chrono::system_clock::duration> ToLocalTime(std::chrono::system_clock::time_point date);

}  // namespace Engine
