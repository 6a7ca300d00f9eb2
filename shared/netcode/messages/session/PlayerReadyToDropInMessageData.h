#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// A player joins the running match.
struct PlayerReadyToDropInMessageData final : Message<PlayerReadyToDropInMessageData> {
  uint32_t m_clientConnectionId = 0;

  template <class Packet> void SerializeInternal(Packet& packet) { packet.SerializeUInt(m_clientConnectionId); }
};

}  // namespace Zanter
