#include "shared/pawn/movement/LerpedMovementSystemHandler.h"

#include "base/math/GameplayMathHelpers.h"
#include "shared/netcode/messages/pawn/ProtoStateRemoteMessageData.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/movement/ReceivedPose.h"

#include <stdexcept>

namespace Zanter {

void LerpedMovementSystemHandler::LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) {
  const ProtoStateMessageData& common = state.m_CommonStateData;
  const std::optional<ReceivedPose> pose = ReceivedPose::Of(common);
  if (!pose || !common.m_NormalizedVelocity.IsFinite()) return;
  if (m_StateHistory.Count() > 0 && serverTick <= m_StateHistory.LastTick()) return;

  const float health = common.m_GameplayAttributes[size_t(GameplayAttributeType::Health)].Value();
  const bool isDead = GameplayMathHelpers::EqualsWithEpsilon(health, 0);
  if (m_StateHistory.Count() > 0 && m_StateHistory.Last().m_IsDead && !isDead) {
    RequestTeleport(pose->m_position, pose->m_rotation, TeleportType::PositionAndRotation);  // the pawn has respawned
  }
  m_StateHistory.Add(serverTick) = {pose->m_position, pose->m_rotation, common.m_NormalizedVelocity, isDead};
}

void LerpedMovementSystemHandler::LoadProtoState(const ProtoStateLocalMessageData&, int32_t,
                                                 const PawnPredictionContext&) {
  throw std::logic_error("An interpolated pawn takes no local state");
}

void LerpedMovementSystemHandler::OnUpdate(float, PawnContext&) {
  if (m_StateHistory.Count() == 0) return;
  m_Current = m_StateHistory.Last();
  TickStateSparseBuffer<PositionHistoryEntry>::Around around;
  if (m_StateHistory.GetStates(m_RenderTime.m_tick, m_RenderTime.TickDurationAsFraction(), around)) {
    const PositionHistoryEntry &low = m_StateHistory[around.m_low], &high = m_StateHistory[around.m_high];
    m_Current.m_Position = Lerp(low.m_Position, high.m_Position, around.m_blend);
    m_Current.m_Rotation = Lerp(low.m_Rotation, high.m_Rotation, around.m_blend);
    m_Current.m_NormalizedVelocity =
        Lerp(low.m_NormalizedVelocity, high.m_NormalizedVelocity, around.m_blend).Normalized();
  }
  m_PawnProto->ProtoBB().PlaceBodies(m_Current.m_Position, m_Current.m_Rotation);
}

void LerpedMovementSystemHandler::RequestTeleport(Vec3 position, Quat rotation, TeleportType type) {
  m_StateHistory.Clear();
  const bool turns = type == TeleportType::PositionAndRotation;
  m_PawnProto->ProtoBB().PlaceBodies(position, turns ? std::optional(rotation) : std::nullopt);
}

}  // namespace Zanter
