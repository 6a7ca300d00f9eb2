#pragma once
#include "shared/abilities/data/GameplayAttribute.h"
#include "shared/netcode/messages/pawn/ProtoStateDebugMessageData.h"
#include "shared/vfx/FeedbackRequest.h"

#include <array>

namespace Zanter {

/// The part of a snapshot that is the same for all pawns.
struct ProtoStateMessageData final : Message<ProtoStateMessageData> {
  static constexpr int MaxFeedbackRequests = 20;
  static constexpr CompressorInt NetworkIdCompressor{0, 120}, FeedbackRequestCompressor{0, MaxFeedbackRequests};

  uint32_t m_ProtoNetworkId = 0;
  Vec3 m_Position;
  Quat m_Rotation;
  Vec3 m_NormalizedVelocity;  // a unit vector or zero
  std::array<GameplayAttribute, size_t(GameplayAttributeType::Count)> m_GameplayAttributes;
  int32_t m_ActiveFeedbackRequests = 0;  // number of valid entries in m_FeedbackRequests
  std::array<FeedbackRequest, MaxFeedbackRequests> m_FeedbackRequests;
  ProtoStateDebugMessageData m_DebugData;

  /// Copies everything except the feedback requests.
  void CopyTo(ProtoStateMessageData& destination) const;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeVector3(m_NormalizedVelocity, MessageCompressors::Float_NormalizedVector);
    packet.SerializePosition(m_Position);
    packet.SerializeQuaternion(m_Rotation);
    auto id = int32_t(m_ProtoNetworkId);
    packet.SerializeInt(id, NetworkIdCompressor);
    m_ProtoNetworkId = uint32_t(id);
    packet.SerializeCount(m_ActiveFeedbackRequests, FeedbackRequestCompressor);
    for (int i = 0; i < m_ActiveFeedbackRequests; ++i) m_FeedbackRequests[size_t(i)].Serialize(packet);
    for (GameplayAttribute& attribute : m_GameplayAttributes) attribute.Serialize(packet);
    if (packet.m_Context.m_DebugData) m_DebugData.SerializeInternal(packet);
  }
};

}  // namespace Zanter
