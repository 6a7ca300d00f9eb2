#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

#include <algorithm>

namespace Zanter {

/// All pawns that are waiting to respawn, as part of each snapshot.
struct RespawnMessageData final : Message<RespawnMessageData> {
  struct Respawn {
    uint32_t m_networkId = 0;
    float m_delay = 0;  // seconds
  };
  std::vector<Respawn> m_RespawnInfo;  // each id occurs only once

  /// Returns null if the pawn isn't waiting to respawn.
  const Respawn* Find(uint32_t networkId) const {
    const auto at = std::find_if(m_RespawnInfo.begin(), m_RespawnInfo.end(),
                                 [&](const Respawn& respawn) { return respawn.m_networkId == networkId; });
    return at == m_RespawnInfo.end() ? nullptr : &*at;
  }

  template <class Packet> void SerializeInternal(Packet& packet) {
    auto count = int32_t(m_RespawnInfo.size());
    packet.SerializeCount(count, 255);
    m_RespawnInfo.resize(size_t(count));
    for (Respawn& respawn : m_RespawnInfo) {
      packet.SerializeUInt(respawn.m_networkId);
      packet.SerializeFloat(respawn.m_delay);
      if (!Packet::IsWriter && Find(respawn.m_networkId) != &respawn) packet.SetOverrun();
    }
  }
};

}  // namespace Zanter
