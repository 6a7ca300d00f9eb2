#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// The tick until which an ability can't be started again.
struct CooldownMessageData final : Message<CooldownMessageData> {
  int32_t m_AbilityID = -1;  // index in the table of abilities; -1 if the entry is empty
  int32_t m_EndTick = 0;

  void CopyTo(CooldownMessageData& destination) const { destination = *this; }

  template <class Packet> void SerializeInternal(Packet& packet) {
    SerializeTableIndex(packet, m_AbilityID, packet.m_Context.m_Tables.AbilityIDCompressor());
    packet.SerializeInt(m_EndTick);
  }
};

}  // namespace Zanter
