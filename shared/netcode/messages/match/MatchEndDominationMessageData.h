#pragma once
#include "shared/netcode/messages/match/MatchEndMessageData.h"

namespace Zanter {

/// The end of a match over control zones. Includes how many seconds each team held each number of zones.
struct MatchEndDominationMessageData final : Message<MatchEndDominationMessageData, MatchEndMessageData> {
  static constexpr CompressorFloat TimeCompressor{0, 100'000, 0.0001f};

  std::vector<std::vector<float>> m_TimePerNumberOfControlZonesCaptured;  // indexed by team, then by number of zones

  template <class Packet> void SerializeInternal(Packet& packet) {
    MatchEndMessageData::SerializeInternal(packet);
    auto& times = m_TimePerNumberOfControlZonesCaptured;
    auto rows = int32_t(times.size()), columns = times.empty() ? 0 : int32_t(times[0].size());
    packet.SerializeInt(rows);
    packet.SerializeInt(columns);
    if constexpr (!Packet::IsWriter) {
      times.clear();
      // Prevents a huge allocation for invalid data, as each time needs at least one bit.
      if (rows < 0 || columns < 0 || uint64_t(rows) * uint64_t(columns) > packet.BitsLeft()) return packet.SetOverrun();
      if (rows > 0 && columns > 0) times.assign(size_t(rows), std::vector<float>(size_t(columns)));
    }
    for (std::vector<float>& row : times) {
      for (float& time : row) packet.SerializeFloat(time, TimeCompressor);
    }
  }
};

}  // namespace Zanter
