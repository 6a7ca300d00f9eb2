#pragma once
#include "shared/abilities/data/ProjectileStates.h"
#include "shared/netcode/replication/NetworkedState.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Zanter {

/// State of an obstacle that a pawn has placed in the arena.
struct PlaceableObjectProjectileMessageData final : NetworkedState<PlaceableObjectProjectileMessageData> {
  Vec3 m_Position;
  Vec3 m_Rotation;  // Euler angles in degrees
  NetworkedTemplatePoolID m_PoolID = NetworkedTemplatePoolID::Invalid;
  PlaceableObjectState m_CurrentPlaceableObjectState = PlaceableObjectState::Inactive;
  uint32_t m_OwnerNetworkID = 0;  // the pawn that placed it

  template <class Packet> void OnSerialize(Packet& packet) {
    packet.SerializeEnum(m_PoolID);
    packet.SerializeEnum(m_CurrentPlaceableObjectState);
    packet.SerializePosition(m_Position);
    packet.SerializeVector3(m_Rotation, MessageCompressors::Float_Angle_Degrees);
    packet.SerializeUInt(m_OwnerNetworkID);
  }
};

}  // namespace Zanter
