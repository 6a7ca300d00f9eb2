#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// A quick-chat message: what is said is one of a list.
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
