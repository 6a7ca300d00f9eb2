#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// The local player's vote on whether to continue with the same team.
struct VoteContinueAsGroupMessageData final : Message<VoteContinueAsGroupMessageData> {
  std::string m_senderProfileId;
  uint8_t m_senderTeam = 0;
  bool m_senderVote = false;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeString(m_senderProfileId);
    packet.SerializeByte(m_senderTeam);
    packet.SerializeBool(m_senderVote);
  }
};

}  // namespace Zanter
