#pragma once
#include "shared/netcode/ticks/TickStateSparseBuffer.h"
#include "shared/pawn/movement/BaseMovementSystemHandler.h"

namespace Zanter {

/// Lets the pawn of somebody else glide between the poses that the server has told. It is shown a little in the past,
/// so that there is mostly a next pose to glide to.
class LerpedMovementSystemHandler final : public BaseMovementSystemHandler {
public:
  static constexpr int HistorySize = 32;

  /// The match's clock for what is shown. It outlives the pawn.
  explicit LerpedMovementSystemHandler(const GameTime& renderTime) : m_RenderTime(renderTime) {}

  void OnUpdate(float deltaTime, PawnContext& context) override;

  /// A second state for a tick, or one for an older tick, is left out.
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) override;
  /// Throws: the player's own pawn isn't shown in the past.
  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext& prediction) override;
  using BaseHandler::LoadProtoState;

  /// At once. What was known of its way is forgotten.
  void RequestTeleport(Vec3 position, Quat rotation, TeleportType type) override;
  Vec3 GetNormalizedVelocity() const override { return m_Current.m_NormalizedVelocity; }
  Vec3 GetCurrentPosition() const override { return m_Current.m_Position; }

private:
  struct PositionHistoryEntry {
    Vec3 m_Position;
    Quat m_Rotation;
    Vec3 m_NormalizedVelocity;
    bool m_IsDead = false;
  };

  void OnInitialize(PawnProto&) override {}

  const GameTime& m_RenderTime;
  PositionHistoryEntry m_Current;  // what is shown
  TickStateSparseBuffer<PositionHistoryEntry> m_StateHistory{HistorySize};
};

}  // namespace Zanter
