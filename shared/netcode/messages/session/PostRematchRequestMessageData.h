#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

enum class RematchStatus : int32_t { None, InProgress, Success, Canceled };

/// The number of players who want a rematch.
struct PostRematchRequestMessageData final : Message<PostRematchRequestMessageData> {
  int32_t m_requestCount = 0, m_maxRequestCount = 0;
  RematchStatus m_rematchStatus = RematchStatus::None;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeInt(m_requestCount);
    packet.SerializeInt(m_maxRequestCount);
    packet.SerializeEnumByte(m_rematchStatus);
  }
};

}  // namespace Zanter
