#pragma once
#include "shared/netcode/messages/pawn/ProtoStateMessageData.h"

#include <optional>

namespace Zanter {

/// The pose of a pawn in a message from the server. Of() returns nullopt if a number isn't finite, because such a
/// number would permanently corrupt physics and rendering. The pawn then keeps its pose.
struct ReceivedPose {
  Vec3 m_position;
  Quat m_rotation;

  static std::optional<ReceivedPose> Of(const ProtoStateMessageData& state) {
    if (!state.m_Position.IsFinite() || !state.m_Rotation.IsFinite()) return std::nullopt;
    return ReceivedPose{state.m_Position, state.m_Rotation.Normalized()};
  }
};

}  // namespace Zanter
