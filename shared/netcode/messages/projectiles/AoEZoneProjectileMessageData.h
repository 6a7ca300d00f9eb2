#pragma once
#include "shared/abilities/data/ProjectileStates.h"
#include "shared/netcode/replication/NetworkedState.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Zanter {

/// State of an area that damages or heals the pawns in it.
struct AoEZoneProjectileMessageData final : NetworkedState<AoEZoneProjectileMessageData> {
  Vec3 m_Position;
  NetworkedTemplatePoolID m_PoolID = NetworkedTemplatePoolID::Invalid;
  AoEZoneState m_CurrentAoEZoneState = AoEZoneState::Arming;
  int32_t m_ProjectileID = -1;    // index of its data in the table of projectiles; -1 means none
  uint32_t m_OwnerNetworkID = 0;  // the pawn that created it

  template <class Packet> void OnSerialize(Packet& packet) {
    packet.SerializeEnum(m_PoolID);
    SerializeTableIndex(packet, m_ProjectileID, packet.m_Context.m_Tables.ProjectileIDCompressor());
    packet.SerializeEnum(m_CurrentAoEZoneState);
    packet.SerializePosition(m_Position);
    packet.SerializeUInt(m_OwnerNetworkID);
  }
};

}  // namespace Zanter
