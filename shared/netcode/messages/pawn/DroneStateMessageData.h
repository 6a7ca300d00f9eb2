#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"
#include "shared/netcode/ticks/ButtonType.h"

namespace Zanter {

struct DroneStateClass {
  /// Buttons by which the command of a spectator moves the drone straight up and down.
  static constexpr ButtonType RiseButton = ButtonType::Attack, SinkButton = ButtonType::Block;

  uint32_t m_droneNetworkId = 0;
  Vec3 m_position;
  Quat m_rotation;
  Vec3 m_eyeLookAt;   // direction of the view
  float m_speed = 0;  // metres per second
};

/// Position and movement of a spectator's drone.
struct DroneStateMessageData final : Message<DroneStateMessageData> {
  DroneStateClass m_droneState;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeUInt(m_droneState.m_droneNetworkId);
    packet.SerializeVector3(m_droneState.m_eyeLookAt);
    packet.SerializeFloat(m_droneState.m_speed);
    packet.SerializeVector3(m_droneState.m_position);
    packet.SerializeQuaternion(m_droneState.m_rotation);
  }
};

}  // namespace Zanter
