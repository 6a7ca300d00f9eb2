#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Sent by the server when all players have loaded the match.
struct MatchStartAllPlayerReadyMessageData final : Message<MatchStartAllPlayerReadyMessageData> {
  uint8_t m_dummy = 0;

  template <class Packet> void SerializeInternal(Packet& packet) { packet.SerializeByte(m_dummy); }
};

}  // namespace Zanter
