#include "engine/text/LocalTime.h"

#include <ctime>

namespace Engine {

std::chrono::local_time<std::chrono::system_clock::duration> ToLocalTime(std::chrono::system_clock::time_point date) {
  const std::time_t seconds = std::chrono::system_clock::to_time_t(date);
  std::tm local = {};
  localtime_r(&seconds, &local);
  return std::chrono::local_time<std::chrono::system_clock::duration>(date.time_since_epoch() +
                                                                      std::chrono::seconds(local.tm_gmtoff));
}

}  // namespace Engine
