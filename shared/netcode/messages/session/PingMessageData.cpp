#include "shared/netcode/messages/session/PingMessageData.h"

#include "engine/text/Format.h"

#include <cmath>

namespace Zanter {
namespace {

constexpr double MillisecondsPerHour = 3'600'000;

double OfHour(PingMessageData::Date date) {
  const std::chrono::duration<double, std::milli> all = date.time_since_epoch() % std::chrono::hours(1);
  return all.count();
}

}  // namespace

void PingMessageData::Stamp(Date now) { m_Timestamp = int32_t(OfHour(now)); }

double PingMessageData::RoundTrip(Date now) const {
  // The remainder handles time stamps from before the last full hour.
  return std::abs(std::remainder(OfHour(now) - m_Timestamp, MillisecondsPerHour));
}

std::string PingMessageData::ToString() const {
  if (!IsValid()) return "Invalid";
  return Format("{0}:{1}:{2}", m_Timestamp / 60000, m_Timestamp / 1000 % 60, m_Timestamp % 1000);
}

}  // namespace Zanter
