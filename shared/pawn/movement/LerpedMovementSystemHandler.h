#pragma once
#include "shared/netcode/ticks/TickStateSparseBuffer.h"
#include "shared/pawn/movement/BaseMovementSystemHandler.h"

namespace Zanter {

/// Interpolates a remote pawn between the poses received from the server. The pawn is shown slightly in the past, so
/// that the next pose has usually arrived already.
class LerpedMovementSystemHandler final : public BaseMovementSystemHandler {
public:
  static constexpr int HistorySize = 32;

  /// `renderTime` is the match's clock for displayed states. It must outlive the pawn.
  explicit LerpedMovementSystemHandler(const GameTime& renderTime) : m_RenderTime(renderTime) {}

  void OnUpdate(float deltaTime, PawnContext& context) override;

  /// Ignores a state for the same tick as the last one or for an older tick.
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) override;
  /// Always throws, because the local player's pawn isn't shown in the past.
  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext& prediction) override;
  using BaseHandler::LoadProtoState;

  /// Takes effect immediately and clears the history of received poses.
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
  PositionHistoryEntry m_Current;  // the interpolated state that is shown
  TickStateSparseBuffer<PositionHistoryEntry> m_StateHistory{HistorySize};
};

}  // namespace Zanter
