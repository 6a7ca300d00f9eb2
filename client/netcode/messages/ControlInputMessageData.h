#pragma once
#include "client/netcode/ControlInputClass.h"
#include "client/netcode/messages/PingMessageData.h"

#include <array>

namespace Zanter {

/// The newest commands of a pawn, sent in every tick. Each travels ten times, so nothing is lost with a packet, and
/// only what differs from the command before it takes room.
///
/// A command without a tick is empty and reset on both ends, except for its camera offset and modal switch: they are
/// what the next command in the list is compared with. So a receiver keeps one message for each sender and reads all
/// into it.
struct ControlInputMessageData final : Message<ControlInputMessageData> {
  static constexpr int InputBufferSize = 10;

  std::array<ControlInputClass, InputBufferSize> m_ControlInputs;  // oldest first
  PingMessageData m_PingFromClient, m_PongForServer;

  template <class Packet> void SerializeInternal(Packet& packet);
};

}  // namespace Zanter
