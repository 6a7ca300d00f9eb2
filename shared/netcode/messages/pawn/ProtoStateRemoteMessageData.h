#pragma once
#include "shared/abilities/data/CollisionLayer.h"
#include "shared/netcode/messages/pawn/AbilityMessageData.h"
#include "shared/netcode/messages/pawn/ProtoStateMessageData.h"
#include "shared/netcode/messages/pawn/SwipeRemoteMessageData.h"

namespace Zanter {

/// The part of a snapshot about the pawn of another player. It contains only what is visible.
struct ProtoStateRemoteMessageData final : Message<ProtoStateRemoteMessageData> {
  SwipeRemoteMessageData m_SwipeAttackRemoteData;
  bool m_HasAnimatingAbility = false;
  AbilityMessageData m_AnimatingAbility;  // the ability that animates the pawn
  CollisionLayer m_CollisionLayer = CollisionLayer::Player;
  Vec3 m_CameraForward;
  ProtoStateMessageData m_CommonStateData;

  template <class Packet> void SerializeInternal(Packet& packet) {
    m_SwipeAttackRemoteData.SerializeInternal(packet);
    packet.SerializeBool(m_HasAnimatingAbility);
    if (m_HasAnimatingAbility) m_AnimatingAbility.SerializeInternal(packet);
    if constexpr (std::same_as<Packet, ZanterPacketReader>) {
      // This object is reused for several pawns, so old data must be cleared. An unknown layer isn't an error here;
      // each pawn handles it.
      if (!m_HasAnimatingAbility) m_AnimatingAbility.Clear();
      m_CollisionLayer =
          CollisionLayer(packet.Read(MessageCompressors::GetEnumCompressor<CollisionLayer>().GetRequiredBits()));
    } else {
      packet.SerializeEnum(m_CollisionLayer);
    }
    packet.SerializeVector3(m_CameraForward);
    m_CommonStateData.SerializeInternal(packet);
  }
};

}  // namespace Zanter
