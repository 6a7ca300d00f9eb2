#pragma once
#include "client/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// What debug tools want to know of a pawn.
struct ProtoStateDebugMessageData final : Message<ProtoStateDebugMessageData> {
  uint32_t m_ColliderParts = 0;  // a bit for each
  bool m_CanSerializeTacticsData = false;
  bool m_IsBot = false;
  std::string m_AssignedTactic, m_TacticTarget;

  void CopyTo(ProtoStateDebugMessageData& destination) const { destination = *this; }

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeUInt(m_ColliderParts);
    packet.SerializeBools(m_CanSerializeTacticsData, m_IsBot);
    if (!m_CanSerializeTacticsData) return;
    packet.SerializeString(m_AssignedTactic);
    packet.SerializeString(m_TacticTarget);
  }
};

}  // namespace Zanter
