#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// The first and the last point of an attack swipe, in the coordinates of the swipe pad.
struct SwipeMessageData final : Message<SwipeMessageData> {
  static constexpr CompressorFloat SwipePadPointCompressor{-3, 3, 0.0001f};

  Vec2 m_SwipeStartPoint, m_SwipeEndPoint;

  void CopyTo(SwipeMessageData& destination) const { destination = *this; }

  template <class Packet> void SerializeInternal(Packet& packet) {
    for (Vec2* point : {&m_SwipeStartPoint, &m_SwipeEndPoint}) {
      const float precision = SwipePadPointCompressor.Epsilon();
      bool isAway = std::abs(point->x) >= precision || std::abs(point->y) >= precision;
      packet.SerializeBool(isAway);
      if (isAway) {
        packet.SerializeVector2(*point, SwipePadPointCompressor);
      } else {
        *point = {};
      }
    }
  }
};

}  // namespace Zanter
