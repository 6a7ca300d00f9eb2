#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Values that a pawn's movement stores at the beginning of a phase.
struct ProtoActionStateMessageData final : Message<ProtoActionStateMessageData> {
  bool m_IsMovementEnabled = true;
  Vec2 m_RawInputSnapshot;                // position of the stick
  Vec3 m_CameraTransformedInputSnapshot;  // direction of the stick in world space (x and z)
  float m_SpeedAtStart = 0;

  void CopyTo(ProtoActionStateMessageData& destination) const { destination = *this; }

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeBool(m_IsMovementEnabled);
    packet.SerializeVector2(m_RawInputSnapshot);
    packet.SerializeVector3(m_CameraTransformedInputSnapshot);
    packet.SerializeFloat(m_SpeedAtStart);
  }
};

}  // namespace Zanter
