#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Additional data about a pawn for debug tools.
struct ProtoStateDebugMessageData final : Message<ProtoStateDebugMessageData> {
  uint32_t m_ColliderParts = 0;            // one bit for each part that was hit
  bool m_CanSerializeTacticsData = false;  // not global, as server and clients may share a process
  bool m_IsBot = false;
  std::string m_AssignedTactic, m_TacticTarget;

  void ToggleTacticDisplay() { m_CanSerializeTacticsData = !m_CanSerializeTacticsData; }
  bool AreTacticDataSerialized() const { return m_CanSerializeTacticsData; }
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
