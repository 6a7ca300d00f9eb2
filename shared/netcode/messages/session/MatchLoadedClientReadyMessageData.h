#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Sent by a client when it has loaded the match.
struct MatchLoadedClientReadyMessageData final : Message<MatchLoadedClientReadyMessageData> {
  uint8_t m_dummy = 0;

  template <class Packet> void SerializeInternal(Packet& packet) { packet.SerializeByte(m_dummy); }
};

}  // namespace Zanter
