#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Sent by debug tools to start or end the match immediately.
struct MatchFlowCheatMessageData final : Message<MatchFlowCheatMessageData> {
  enum class Cheat : int32_t { StartMatchNow, EndMatch };
  Cheat m_Cheat = Cheat::StartMatchNow;

  template <class Packet> void SerializeInternal(Packet& packet) { packet.SerializeEnumByte(m_Cheat); }
};

}  // namespace Zanter
