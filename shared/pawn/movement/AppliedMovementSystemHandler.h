#pragma once
#include "shared/netcode/messages/pawn/UnreplicatedPawnState.h"
#include "shared/pawn/core/PawnContext.h"
#include "shared/pawn/movement/BaseMovementSystemHandler.h"
#include "shared/pawn/movement/MovementRotation.h"

#include <limits>
#include <optional>

namespace Engine {
class CharacterController;
}

namespace Zanter {

class AppliedMovementSettings;
class InputSettings;

/// Moves a pawn according to its commands: all pawns on the server, and the local player's pawn on a client. Both must
/// calculate exactly the same numbers, because every difference leads to a correction of the client's pawn. The order
/// of all steps is therefore fixed.
///
/// In each tick it calculates velocity and rotation from the stick and the active movement phase (`MovementPhaseData`),
/// which is the pawn's default or that of an ability. It adds gravity and the push by other skaters, and moves the
/// pawn's character controller. After a correction by the server, the visible body moves smoothly to the corrected
/// position.
class AppliedMovementSystemHandler final : public BaseMovementSystemHandler {
public:
  // `Gravity` is in m/s². A pawn on the ground moves down with the given share of it, in m/s, to stay on slopes.
  static constexpr float Gravity = 20, StickingGravityProportion = 0.3f;

  void OnCommandTick(const GameTime& time, PawnContext& context) override;
  void OnUpdate(float deltaTime, PawnContext& context) override;

  void FillProtoState(ProtoStateLocalMessageData& state) const override;
  using BaseHandler::FillProtoState;
  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext& prediction) override;
  /// Always throws, because the pawns of other players aren't predicted.
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) override;
  using BaseHandler::LoadProtoState;

  /// Takes effect in the next tick.
  void RequestTeleport(Vec3 position, Quat rotation, TeleportType type) override {
    m_Teleport = {position, rotation, type};
  }
  /// Set by the server. Clients receive the value with the state of their pawn.
  void AllowMovement(bool isAllowed) { m_IsMovementAllowed = isAllowed; }
  Vec3 GetNormalizedVelocity() const override { return m_NormalizedVelocity; }
  Vec3 GetCurrentPosition() const override;

  /// Returns the velocity in the pawn's local space for a stick position. The speed limit is interpolated between those
  /// of the two nearest directions.
  static Vec3 GetStickVelocity(Vec2 stick, const MovementPhaseData& phase);

private:
  struct Teleport {
    Vec3 m_position;
    Quat m_rotation;
    TeleportType m_type;
  };

  void OnInitialize(PawnProto& owner) override;

  void BeginPhase(PawnContext& context);
  Vec3 GetMovementVelocity(const PawnContext& context, float deltaTime);
  Vec3 GetLocalDisplacement(const PawnContext& context) const;
  Vec3 GetSnapVelocity(const PawnContext& context, Vec3 velocity) const;
  bool IsTargetInReach(const PawnContext& context) const;
  Vec3 GetPushByOthers(const PawnContext& context) const;
  Vec3 CoverDistance(Vec3 distance, float remainingTime, float deltaTime);
  Vec2 FilterInput(Vec2 input) const;
  Vec3 GetNormalizedVelocity(const MovementPhaseData& phase) const;

  void SetReceivedPosition(Vec3 position);
  Pose GetShownPose(float deltaTime);
  bool ShouldSmooth(float distance, float deltaTime) const;
  bool HasClockJumped(float deltaTime) const;

  Vec3 ToLocal(Vec3 direction) const;
  Vec3 ToWorld(Vec3 direction) const;

  Ref<CharacterController> m_CharacterController;
  Ref<InputSettings> m_InputSettings;
  Ref<AppliedMovementSettings> m_AppliedMovementSettings;

  UnreplicatedPawnState::Movement m_Memory;  // state after the previous tick
  bool m_IsMovementAllowed = true;
  Vec3 m_NormalizedVelocity;
  std::optional<Teleport> m_Teleport;
  // Seconds since the last correction that is smoothed. When a player gets their pawn, it is shown where it is.
  float m_RollbackTime = std::numeric_limits<float>::infinity();
  bool m_WasRolledBack = false;  // rolled back since the last frame, but not because of its movement

  // Used to interpolate the visible body between two ticks
  Pose m_PoseBeforeTick;
  Vec3 m_LastShownPosition;  // position towards which the body moved in the last frame
  int32_t m_NewestTick = GameTime::InvalidTick;
  float m_TickDuration = 0, m_TickedTime = 0;  // last tick's duration, and the total of new ticks since the last frame
  float m_TimeSinceTick = 0;
};

}  // namespace Zanter
