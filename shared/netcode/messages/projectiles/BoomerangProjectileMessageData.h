#pragma once
#include "shared/abilities/data/ProjectileStates.h"
#include "shared/netcode/replication/InterpolatedNetworkedState.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Zanter {

/// State of a thrown weapon that returns to its owner.
struct BoomerangProjectileMessageData final : InterpolatedNetworkedState<BoomerangProjectileMessageData> {
  static constexpr CompressorFloat m_FloatCompressor{0, 1, 0.01f};

  Vec3 m_Position;
  NetworkedTemplatePoolID m_PoolID = NetworkedTemplatePoolID::Invalid;
  uint32_t m_OwnerNetworkID = 0;  // the pawn that threw it
  BoomerangState m_ProjectileState = BoomerangState::Attacking;
  float m_AnimationRatio = 0;  // 0 to 1

  void Interpolate(const BoomerangProjectileMessageData& previous, const BoomerangProjectileMessageData& next,
                   float blend) {
    m_Position = previous.m_Position + (next.m_Position - previous.m_Position) * blend;
    m_PoolID = next.m_PoolID;
    m_OwnerNetworkID = next.m_OwnerNetworkID;
    m_ProjectileState = next.m_ProjectileState;
    m_AnimationRatio = next.m_AnimationRatio;
  }

  template <class Packet> void OnSerialize(Packet& packet) {
    packet.SerializeEnum(m_PoolID);
    packet.SerializeEnum(m_ProjectileState);
    packet.SerializePosition(m_Position);
    packet.SerializeUInt(m_OwnerNetworkID);
    packet.SerializeFloat(m_AnimationRatio, m_FloatCompressor);
  }
};

}  // namespace Zanter
