#pragma once
#include <chrono>

namespace Engine {

/// Converts a date to the player's time zone, for texts that people read: `Format("{0:HH:mm}", ToLocalTime(date))`.
/// Without this, dates are formatted in UTC.
std::chrono::local_time<std::chrono::system_clock::duration> ToLocalTime(std::chrono::system_clock::time_point date);

}  // namespace Engine
