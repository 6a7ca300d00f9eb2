#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// What a pawn's movement remembers of the moment in which its present phase began.
struct ProtoActionStateMessageData final : Message<ProtoActionStateMessageData> {
  bool m_IsMovementEnabled = true;
  Vec2 m_RawInputSnapshot;                // the stick
  Vec3 m_CameraTransformedInputSnapshot;  // the same, seen from the camera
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
