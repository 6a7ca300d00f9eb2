#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Until when an ability can't be started again.
struct CooldownMessageData final : Message<CooldownMessageData> {
  int32_t m_AbilityID = -1;  // its place in the table; -1: none
  int32_t m_EndTick = 0;

  void CopyTo(CooldownMessageData& destination) const { destination = *this; }

  template <class Packet> void SerializeInternal(Packet& packet) {
    SerializePlace(packet, m_AbilityID, packet.m_Context.m_Tables.AbilityIDCompressor());
    packet.SerializeInt(m_EndTick);
  }
};

}  // namespace Zanter
