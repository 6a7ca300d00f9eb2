#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// A command that the viewers of a live stream have chosen by vote.
struct TwitchCommand final : Message<TwitchCommand> {
  std::string m_Command;
  int32_t m_Variation = 0;
  std::string m_Message;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeString(m_Command);
    packet.SerializeInt(m_Variation);
    packet.SerializeString(m_Message);
  }
};

}  // namespace Zanter
