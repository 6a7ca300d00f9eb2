#pragma once
#include "shared/netcode/messages/pawn/UnsentPawnState.h"
#include "shared/pawn/core/PawnContext.h"
#include "shared/pawn/movement/BaseMovementSystemHandler.h"
#include "shared/pawn/movement/MovementRotation.h"

#include <optional>

namespace Engine {
class CharacterController;
}

namespace Zanter {

class AppliedMovementSettings;
class InputSettings;

/// Moves a pawn by its commands: on the server every pawn, on a client that of its player. Both must come to the same
/// numbers, or the client's pawn is set back again and again; so the order of all steps is fixed.
///
/// A tick turns the stick and the phase that holds into a speed over the ground, a turn and a speed up or down, and
/// lets the pawn's character controller go that way. After a correction by the server, the visible body glides to the
/// true place.
class AppliedMovementSystemHandler final : public BaseMovementSystemHandler {
public:
  static constexpr float Gravity = 20, StickingGravityProportion = 0.3f;

  void OnCommandTick(const GameTime& time, PawnContext& context) override;
  void OnUpdate(float deltaTime, PawnContext& context) override;

  void FillProtoState(ProtoStateLocalMessageData& state) const override;
  using BaseHandler::FillProtoState;
  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext& prediction) override;
  /// Throws: nobody else predicts this pawn.
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) override;
  using BaseHandler::LoadProtoState;

  /// Takes place at the next tick.
  void RequestTeleport(Vec3 position, Quat rotation, TeleportType type) override {
    m_Teleport = {position, rotation, type};
  }
  /// For the server, which decides it. Clients learn it with the state of their pawn.
  void AllowMovement(bool isAllowed) { m_IsMovementAllowed = isAllowed; }
  Vec3 GetNormalizedVelocity() const override { return m_NormalizedVelocity; }
  Vec3 GetCurrentPosition() const override;

  /// How fast a stick moves the pawn, seen from the pawn. Between two directions, the limits of both mix.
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
  Vec3 CoverDistance(Vec3 distance, float remainingTime, float deltaTime);
  Vec2 FilterInput(Vec2 input) const;
  Vec3 GetNormalizedVelocity(const MovementPhaseData& phase) const;

  Pose GetShownPose(float deltaTime);
  bool IsJolt(float distance, float deltaTime) const;
  bool HasClockJumped(float deltaTime) const;

  Vec3 ToLocal(Vec3 direction) const;
  Vec3 ToWorld(Vec3 direction) const;

  Ref<CharacterController> m_CharacterController;
  Ref<InputSettings> m_InputSettings;
  Ref<AppliedMovementSettings> m_AppliedMovementSettings;

  UnsentPawnState::Movement m_Memory;  // of the tick before
  bool m_IsMovementAllowed = true;
  Vec3 m_NormalizedVelocity;
  std::optional<Teleport> m_Teleport;
  float m_RollbackTime = 0;      // since the server last corrected the movement
  bool m_WasRolledBack = false;  // since the last frame, and for another reason

  // What frames show between two ticks
  Pose m_PoseBeforeTick;
  Vec3 m_LastShownPosition;  // where a glide was heading in the last frame
  int32_t m_NewestTick = GameTime::InvalidTick;
  float m_TickDuration = 0, m_TickedTime = 0;  // of the last tick; of all new ones since the last frame
  float m_TimeSinceTick = 0;
};

}  // namespace Zanter
