#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Sent by debug tools to change the score.
struct SetMatchScoreMessageData final : Message<SetMatchScoreMessageData> {
  uint8_t m_teamAScore = 0, m_teamBScore = 0;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeByte(m_teamAScore);
    packet.SerializeByte(m_teamBScore);
  }
};

}  // namespace Zanter
