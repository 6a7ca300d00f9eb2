#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Takes a pawn out of the match, or brings it back.
struct PawnSuspensionMessageData final : Message<PawnSuspensionMessageData> {
  uint32_t m_PawnNetworkID = 0;
  bool m_Suspend = true;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeUInt(m_PawnNetworkID);
    packet.SerializeBool(m_Suspend);
  }
};

}  // namespace Zanter
