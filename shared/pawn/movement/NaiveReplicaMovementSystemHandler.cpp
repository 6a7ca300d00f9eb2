#include "shared/pawn/movement/NaiveReplicaMovementSystemHandler.h"

#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/movement/ReceivedPose.h"

namespace Zanter {

void NaiveReplicaMovementSystemHandler::LoadProtoState(const ProtoStateMessageData& state, int32_t) {
  const std::optional<ReceivedPose> pose = ReceivedPose::Of(state);
  if (!pose || !state.m_NormalizedVelocity.IsFinite()) return;
  m_LastReceivedPosition = pose->m_position;
  m_LastReceivedNormalizedVelocity = state.m_NormalizedVelocity;
  m_PawnProto->ProtoBB().PlaceBodies(pose->m_position, pose->m_rotation);
}

}  // namespace Zanter
