#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// A player's vote on whether to continue with the same team.
struct VotedContinueAsGroupMessageData final : Message<VotedContinueAsGroupMessageData> {
  std::string m_voterProfileId;
  bool m_voteValue = false;
  int32_t m_maxVoteCount = 0;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeString(m_voterProfileId);
    packet.SerializeBool(m_voteValue);
    packet.SerializeInt(m_maxVoteCount);
  }
};

}  // namespace Zanter
