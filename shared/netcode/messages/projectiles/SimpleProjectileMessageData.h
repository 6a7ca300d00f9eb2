#pragma once
#include "shared/netcode/replication/InterpolatedNetworkedState.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Zanter {

/// State of a projectile that flies, falls and bounces until it hits a pawn.
struct SimpleProjectileMessageData final : InterpolatedNetworkedState<SimpleProjectileMessageData> {
  Vec3 m_Position, m_Direction;
  NetworkedTemplatePoolID m_PoolID = NetworkedTemplatePoolID::Invalid;
  uint32_t m_OwnerNetworkID = 0;  // the pawn that fired it

  void Interpolate(const SimpleProjectileMessageData& previous, const SimpleProjectileMessageData& next, float blend) {
    m_Position = previous.m_Position + (next.m_Position - previous.m_Position) * blend;
    m_Direction = previous.m_Direction + (next.m_Direction - previous.m_Direction) * blend;
    m_PoolID = next.m_PoolID;
    m_OwnerNetworkID = next.m_OwnerNetworkID;
  }

  template <class Packet> void OnSerialize(Packet& packet) {
    packet.SerializeEnum(m_PoolID);
    packet.SerializePosition(m_Position);
    packet.SerializeVector3(m_Direction, MessageCompressors::Float_NormalizedVector);
    packet.SerializeUInt(m_OwnerNetworkID);
  }
};

}  // namespace Zanter
