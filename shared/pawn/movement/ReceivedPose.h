#pragma once
#include "shared/netcode/messages/pawn/ProtoStateMessageData.h"

#include <optional>

namespace Zanter {

/// Where the server says that a pawn is. None when a number isn't finite, as that would spoil physics and drawing for
/// good; the pawn keeps its pose then.
struct ReceivedPose {
  Vec3 m_position;
  Quat m_rotation;

  static std::optional<ReceivedPose> Of(const ProtoStateMessageData& state) {
    if (!state.m_Position.IsFinite() || !state.m_Rotation.IsFinite()) return std::nullopt;
    return ReceivedPose{state.m_Position, state.m_Rotation.Normalized()};
  }
};

}  // namespace Zanter
