#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Gives the local player control of a pawn.
struct GivePlayerControlMessageData final : Message<GivePlayerControlMessageData> {
  uint32_t m_networkID = 0;
  bool m_EnableLocalPrediction = false;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeUInt(m_networkID);
    packet.SerializeBool(m_EnableLocalPrediction);
  }
};

}  // namespace Zanter
