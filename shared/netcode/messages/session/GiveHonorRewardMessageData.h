#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"
#include "shared/netcode/messages/session/HonorRewardType.h"

namespace Zanter {

/// Sent when the local player honors another player.
struct GiveHonorRewardMessageData final : Message<GiveHonorRewardMessageData> {
  std::string m_senderProfileId, m_destinationProfileId;
  HonorRewardType m_honorRewardType = HonorRewardType::Leadership;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeString(m_senderProfileId);
    packet.SerializeString(m_destinationProfileId);
    packet.SerializeEnumByte(m_honorRewardType);
  }
};

}  // namespace Zanter
