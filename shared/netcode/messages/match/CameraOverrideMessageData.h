#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Sent by the server to rotate a pawn's camera.
struct CameraOverrideMessageData final : Message<CameraOverrideMessageData> {
  Quat m_Rotation;
  uint32_t m_ProtoNetworkID = 0xFFFFFFFF;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeQuaternion(m_Rotation);
    packet.SerializeUInt(m_ProtoNetworkID);
  }
};

}  // namespace Zanter
