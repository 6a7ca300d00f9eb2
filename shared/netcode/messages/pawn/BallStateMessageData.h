#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// State of the ball in the older game modes.
struct BallStateMessageData final : Message<BallStateMessageData> {
  uint8_t m_Owner = 0, m_LastOwner = 0, m_TeamBallOwner = 0, m_ZoneId = 0;
  Vec3 m_Position;
  Quat m_Rotation;
  Vec3 m_Velocity, m_ContactNormal;
  bool m_BallActivated = false;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeByte(m_Owner, 4);
    packet.SerializeByte(m_LastOwner, 4);
    packet.SerializeByte(m_TeamBallOwner, 2);
    packet.SerializeByte(m_ZoneId, 3);
    packet.SerializeVector3(m_Position);
    packet.SerializeQuaternion(m_Rotation);
    packet.SerializeVector3(m_Velocity);
    packet.SerializeVector3(m_ContactNormal);
    packet.SerializeBool(m_BallActivated);
  }
};

}  // namespace Zanter
