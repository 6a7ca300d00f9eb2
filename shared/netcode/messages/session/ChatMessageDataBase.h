#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// A chat message that the player selects from a list. `m_messageID` is its number.
struct ChatMessageDataBase : Message<ChatMessageDataBase> {
  uint8_t m_senderTeam = 0, m_senderID = 0;
  int32_t m_messageID = 0;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeByte(m_senderTeam);
    packet.SerializeByte(m_senderID);
    packet.SerializeInt(m_messageID);
  }
};
struct ChatClientToServerMessageData final : ChatMessageDataBase {};
struct ChatServerToClientMessageData final : ChatMessageDataBase {};

}  // namespace Zanter
