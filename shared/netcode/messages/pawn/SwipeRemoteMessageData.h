#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Direction of another player's attack swipe.
struct SwipeRemoteMessageData final : Message<SwipeRemoteMessageData> {
  float m_SwipeUnitAngle = 0;  // degrees

  void CopyTo(SwipeRemoteMessageData& destination) const { destination = *this; }

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeFloat(m_SwipeUnitAngle, MessageCompressors::Float_Angle_Degrees);
  }
};

}  // namespace Zanter
