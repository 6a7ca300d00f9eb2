#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

#include <chrono>

namespace Zanter {

/// A time stamp that the other end sends back, to measure the round trip. It contains only minutes, seconds and
/// milliseconds, so a round trip of half an hour or more can't be measured.
struct PingMessageData final : Message<PingMessageData> {
  using Date = std::chrono::system_clock::time_point;

  static constexpr CompressorInt m_MilliCompressor{0, 1000}, m_MinuteAndSecondCompressor{0, 60};
  static constexpr int32_t Invalid = -1;
  int32_t m_Timestamp = Invalid;  // milliseconds since the beginning of the hour

  bool IsValid() const { return m_Timestamp != Invalid; }
  void Invalidate() { m_Timestamp = Invalid; }
  void Stamp(Date now);
  /// Returns the milliseconds that have passed since the time stamp.
  double RoundTrip(Date now) const;
  /// Returns "minute:second:millisecond", or "Invalid".
  std::string ToString() const;

  template <class Packet> void SerializeInternal(Packet& packet) {
    bool isValid = IsValid();
    packet.SerializeBool(isValid);
    if (!isValid) return Invalidate();
    int32_t ms = m_Timestamp % 1000, second = m_Timestamp / 1000 % 60, minute = m_Timestamp / 60000;
    packet.SerializeInt(ms, m_MilliCompressor);
    packet.SerializeInts(m_MinuteAndSecondCompressor, second, minute);
    m_Timestamp = (minute * 60 + second) * 1000 + ms;
  }
};

}  // namespace Zanter
