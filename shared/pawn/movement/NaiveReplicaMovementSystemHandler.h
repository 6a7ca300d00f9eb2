#pragma once
#include "shared/pawn/movement/BaseMovementSystemHandler.h"

namespace Zanter {

/// Places a pawn directly at each position received from the server, without interpolation.
class NaiveReplicaMovementSystemHandler final : public BaseMovementSystemHandler {
public:
  void LoadProtoState(const ProtoStateMessageData& state, int32_t serverTick) override;
  using BaseHandler::LoadProtoState;

  /// Does nothing, as the next state from the server would undo the teleport.
  void RequestTeleport(Vec3, Quat, TeleportType) override {}
  Vec3 GetNormalizedVelocity() const override { return m_LastReceivedNormalizedVelocity; }
  Vec3 GetCurrentPosition() const override { return m_LastReceivedPosition; }

private:
  void OnInitialize(PawnProto&) override {}

  Vec3 m_LastReceivedNormalizedVelocity, m_LastReceivedPosition;
};

}  // namespace Zanter
