#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"
#include "shared/netcode/messages/session/HonorRewardType.h"

namespace Zanter {

/// Sent when a player was honored by another one.
struct ReceivedHonorRewardMessageData final : Message<ReceivedHonorRewardMessageData> {
  std::string m_destinationProfileId;
  HonorRewardType m_honorRewardType = HonorRewardType::Leadership;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeString(m_destinationProfileId);
    packet.SerializeEnumByte(m_honorRewardType);
  }
};

}  // namespace Zanter
