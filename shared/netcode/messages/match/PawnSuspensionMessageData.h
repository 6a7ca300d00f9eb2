#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Suspends a pawn, which removes it from the match temporarily, or reactivates it.
struct PawnSuspensionMessageData final : Message<PawnSuspensionMessageData> {
  uint32_t m_PawnNetworkID = 0;
  bool m_Suspend = true;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeUInt(m_PawnNetworkID);
    packet.SerializeBool(m_Suspend);
  }
};

}  // namespace Zanter
