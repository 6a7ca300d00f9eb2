#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Sent when a bot takes over a player's pawn.
struct PlayerBotConversionMessageData final : Message<PlayerBotConversionMessageData> {
  uint32_t m_playerNetworkId = 0;
  uint8_t m_npcBehaviorType = 10;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeUInt(m_playerNetworkId);
    packet.SerializeByte(m_npcBehaviorType);
  }
};

}  // namespace Zanter
