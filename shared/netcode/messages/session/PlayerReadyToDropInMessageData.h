#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Sent when a player joins the running match.
struct PlayerReadyToDropInMessageData final : Message<PlayerReadyToDropInMessageData> {
  uint32_t m_clientConnectionId = 0;

  template <class Packet> void SerializeInternal(Packet& packet) { packet.SerializeUInt(m_clientConnectionId); }
};

}  // namespace Zanter
