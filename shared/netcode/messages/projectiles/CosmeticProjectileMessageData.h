#pragma once
#include "shared/netcode/replication/NetworkedState.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Zanter {

/// State of a projectile without effect on the match, which is only displayed.
struct CosmeticProjectileMessageData final : NetworkedState<CosmeticProjectileMessageData> {
  Vec3 m_Position;
  Vec3 m_Rotation;  // a direction as a unit vector
  NetworkedTemplatePoolID m_PoolID = NetworkedTemplatePoolID::Invalid;
  uint32_t m_OwnerNetworkID = 0;  // the pawn that it belongs to

  template <class Packet> void OnSerialize(Packet& packet) {
    packet.SerializeEnum(m_PoolID);
    packet.SerializePosition(m_Position);
    packet.SerializeVector3(m_Rotation, MessageCompressors::Float_NormalizedVector);
    packet.SerializeUInt(m_OwnerNetworkID);
  }
};

}  // namespace Zanter
