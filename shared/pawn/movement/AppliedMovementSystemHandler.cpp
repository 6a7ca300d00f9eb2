#include "shared/pawn/movement/AppliedMovementSystemHandler.h"

#include "base/debug/DebugOptions.h"
#include "engine/physics/CharacterController.h"
#include "shared/input/InputSettings.h"
#include "shared/input/InputUtils.h"
#include "shared/netcode/codec/MessageCompressors.h"
#include "shared/netcode/messages/pawn/ProtoStateLocalMessageData.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/AppliedMovementSettings.h"
#include "shared/pawn/data/PawnUtils.h"
#include "shared/pawn/movement/ReceivedPose.h"
#include "shared/pawn/prediction/PawnPredictionContext.h"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <utility>

namespace Zanter {

using Displacement = MovementPhaseData::DisplacementTypes;

namespace {

/// Returns the rotation that the active movement phase requests.
MovementRotation RequestRotation(const PawnContext& context) {
  using Types = MovementPhaseData::RotationTypes;
  using Rotation = MovementRotation::RotationTypes;
  const MovementPhaseData& phase = *context.m_MovementPhaseData;
  const ControlInputClass& input = context.m_Input;

  Types type = phase.m_RotationType;
  float speed = phase.m_RotationSpeed;
  if (type == Types::PawnSettingDefault) {
    type = context.m_PawnSettings.m_DefaultMovementData.m_RotationType;
    speed = context.m_PawnSettings.m_DefaultMovementData.m_RotationSpeed;
  } else if (type == Types::AlignToCameraDir && context.m_TargetTransform) {
    type = Types::AlignToTarget;
  }

  switch (type) {
    case Types::None:
    case Types::PawnSettingDefault: return {};
    case Types::RotateLocal:
      if (phase.Duration() <= 0) return {};
      return {Rotation::AroundY, speed / phase.Duration()};
    case Types::AlignToInput: return {Rotation::AlignSight, speed, Atan2(input.m_MoveInput.x, input.m_MoveInput.y)};
    case Types::AlignToCameraDir: {
      const Vec3 forward = input.m_CameraForward;
      if (Abs(forward.SquaredLength() - 1) > MessageCompressors::Float_NormalizedVector.Epsilon()) return {};
      return {Rotation::AlignSight, speed, Atan2(forward.x, forward.z)};
    }
    case Types::AlignToTarget: return {Rotation::AlignToTarget, speed, 0, context.m_TargetTransform};
    case Types::AlignToHitDirection:
      return {Rotation::AlignSight, speed, Atan2(-context.m_HitDirection.x, -context.m_HitDirection.z)};
    case Types::AlignToBillboardTarget: return {Rotation::AlignToTarget, speed, 0, context.m_BillboardTargetTransform};
  }
  return {};
}

/// Applies the displacement curve of the phase: it either blends between another speed and that of the phase, or scales
/// the velocity.
Vec3 ShapeVelocity(Vec3 velocity, const PawnContext& context) {
  using Blend = MovementPhaseData::BlendType;
  const MovementPhaseData& phase = *context.m_MovementPhaseData;
  const float speed = velocity.Length();
  if (phase.m_DisplacementCurve.Keys().size() < 2 || NearlyEqual(speed, 0)) return velocity;

  const float height = phase.m_DisplacementCurve.At(phase.GetRatio(context.m_AbilityTime));
  if (phase.m_DisplacementBlendType == Blend::None) return velocity * height;
  const float other = phase.m_DisplacementBlendType == Blend::EaseIn
                          ? context.m_ActionState.m_SpeedAtStart
                          : AppliedMovementSystemHandler::GetStickVelocity(context.m_Input.m_RawInput,
                                                                           context.m_PawnSettings.m_DefaultMovementData)
                                .Length();
  return velocity * ((other + height * (speed - other)) / speed);
}

/// Returns a velocity in the direction of the camera, which can also point upwards or downwards.
Vec3 GetCameraSightVelocity(const ControlInputClass& input, float speed) {
  const Vec3 direction =
      Cross(input.m_CameraUp, input.m_CameraForward) * input.m_RawInput.x + input.m_CameraForward * input.m_RawInput.y;
  return direction.Normalized() * Min(1, direction.Length()) * speed;
}

/// Returns the skaters where the player sees them. A bot acknowledges no snapshot, and sees the last tick.
std::span<const SkaterHistory::Skater> SeenSkaters(const ISimulationWorld& world, const PawnContext& context) {
  const int32_t seenTick = context.m_Input.m_AckknowledgedServerTick;
  return world.SolidSkaters(seenTick < 0 ? world.CommandTime().m_tick - 1 : seenTick);
}

}  // namespace

void AppliedMovementSystemHandler::OnInitialize(PawnProto& owner) {
  m_CharacterController = &owner.CharacterController();
  if (const Ref<GlobalConfigsAsset> configs = owner.World().Tables().m_GlobalConfigs) {
    m_InputSettings = configs->m_InputSettings;
    m_AppliedMovementSettings = configs->m_AppliedMovementSettings;
  }
}

Vec3 AppliedMovementSystemHandler::GetCurrentPosition() const { return m_CharacterController->GetNode().Position(); }

// Simulation of a tick

void AppliedMovementSystemHandler::OnCommandTick(const GameTime& time, PawnContext& context) {
  const float deltaTime = time.m_tickDuration;
  Node& body = m_CharacterController->GetNode();
  if (m_Teleport) {
    body.SetPosition(m_Teleport->m_position);
    if (m_Teleport->m_type == TeleportType::PositionAndRotation) body.SetRotation(m_Teleport->m_rotation);
    m_PawnProto->ProtoBB().m_NavAgentWrapper.SnapToPosition(m_Teleport->m_position);
    m_Teleport.reset();
  }
  m_PoseBeforeTick = body.WorldPose();
  m_TickDuration = deltaTime;
  if (time.m_tick > m_NewestTick) {  // older ticks are simulated again after a correction
    m_NewestTick = time.m_tick;
    m_TickedTime += deltaTime;
  }
  if (context.m_MovementPhaseDataChanged) BeginPhase(context);

  const bool moves = m_IsMovementAllowed && !DebugOptions::IsDebugOptionEnabled(DebugOptions::DisableMovement);
  m_Memory.m_MovementVelocity = moves ? GetMovementVelocity(context, deltaTime) : Vec3();
  const MovementRotation rotation = m_IsMovementAllowed ? RequestRotation(context) : MovementRotation();

  if (m_Memory.m_IsGrounded) {
    m_Memory.m_VerticalSpeed = -Gravity * StickingGravityProportion;
  } else {
    m_Memory.m_VerticalSpeed -= Gravity * deltaTime;
  }

  m_NormalizedVelocity = GetNormalizedVelocity(*context.m_MovementPhaseData);
  Vec3 step = m_Memory.m_MovementVelocity * deltaTime;
  if (moves) step += GetPushByOthers(context) * deltaTime;
  if (!context.m_PhysicPhaseData->m_DisableGravity) step += Vec3::Up * (m_Memory.m_VerticalSpeed * deltaTime);
  m_CharacterController->Move(step);
  m_Memory.m_IsGrounded = m_CharacterController->IsGrounded();
  m_PawnProto->ProtoBB().m_NavAgentWrapper.UpdatePosition(body.Position(), deltaTime);

  const float turn = rotation.GetGlobalAngularRotation(deltaTime, body);
  if (turn != 0) {
    body.SetRotation((Quat::AngleAxis(turn * DegreesPerRadian, Vec3::Up) * body.Rotation()).Normalized());
  }
}

void AppliedMovementSystemHandler::BeginPhase(PawnContext& context) {
  const MovementPhaseData& phase = *context.m_MovementPhaseData;
  const ControlInputClass& input = context.m_Input;
  ProtoActionStateMessageData& state = context.m_ActionState;

  m_Memory.m_CurrentDisplacement = {};
  const bool isStickLetGo = input.m_RawInput.x == 0 && input.m_RawInput.y == 0;
  state.m_RawInputSnapshot = phase.m_SnapshotInput && isStickLetGo ? phase.m_DefaultInput : input.m_RawInput;
  state.m_CameraTransformedInputSnapshot = {input.m_MoveInput.x, 0, input.m_MoveInput.y};
  state.m_SpeedAtStart = m_Memory.m_MovementVelocity.Length();
}

Vec3 AppliedMovementSystemHandler::GetMovementVelocity(const PawnContext& context, float deltaTime) {
  using Definitions = MovementPhaseData::MovementDefinitions;
  const MovementPhaseData& phase = *context.m_MovementPhaseData;

  Vec3 velocity;
  if (phase.m_DisplacementType == Displacement::CameraSight) {
    velocity = GetCameraSightVelocity(context.m_Input, phase.m_Front);
  } else if (phase.m_DisplacementType != Displacement::None &&
             phase.m_DisplacementType != Displacement::FollowInstigatorProjectile) {
    Vec3 displacement = GetLocalDisplacement(context);
    if (phase.m_DisplacementType == Displacement::InputSight ||
        phase.m_MovementDefinition == Definitions::MovementAsVelocity) {
      displacement = ShapeVelocity(displacement, context);
    } else {
      displacement = CoverDistance(displacement, phase.GetRemainingTime(context.m_AbilityTime), deltaTime);
    }
    velocity = ToWorld(displacement);
  }

  if (phase.m_UseSnap) velocity = GetSnapVelocity(context, velocity);
  return phase.m_UseReachBillboardTargetMax && IsTargetInReach(context) ? Vec3() : velocity;
}

Vec3 AppliedMovementSystemHandler::GetLocalDisplacement(const PawnContext& context) const {
  const MovementPhaseData& phase = *context.m_MovementPhaseData;
  const ControlInputClass& input = context.m_Input;
  const ProtoActionStateMessageData& atStart = context.m_ActionState;

  if (phase.m_DisplacementType == Displacement::LocalSight) {
    return {phase.m_Right - phase.m_Left, phase.m_Up - phase.m_Down, phase.m_Front - phase.m_Back};
  }
  if (phase.m_DisplacementType == Displacement::InputSight) {
    Vec2 stick = phase.m_SnapshotInput ? atStart.m_RawInputSnapshot : input.m_RawInput;
    if (phase.m_UseNormalizedInput) stick = stick.Normalized();
    return GetStickVelocity(phase.m_UseUnfilteredInput ? stick : FilterInput(stick), phase);
  }

  Vec3 direction{context.m_HitDirection.x, 0, context.m_HitDirection.z};
  if (phase.m_DisplacementType == Displacement::InputCameraRelative) {
    direction = phase.m_SnapshotInput ? atStart.m_CameraTransformedInputSnapshot
                                      : Vec3{input.m_MoveInput.x, 0, input.m_MoveInput.y};
    if (phase.m_UseNormalizedInput) direction = direction.Normalized();
    if (!phase.m_UseUnfilteredInput) {  // keeps only the sideways component
      const Vec2 filtered = FilterInput({direction.x, direction.y});
      direction = {filtered.x, filtered.y, 0};
    }
  }
  const Vec3 local = ToLocal(direction);
  return GetStickVelocity({local.x, local.z}, phase);
}

Vec3 AppliedMovementSystemHandler::GetStickVelocity(Vec2 stick, const MovementPhaseData& phase) {
  const float length = stick.Length();
  if (length == 0) return {};
  constexpr float quarter = Pi / 2;
  const float angle = Atan2(stick.x, stick.y), turned = Abs(angle);
  const float side = angle < 0 ? phase.m_Left : phase.m_Right;
  const float limit = turned <= quarter ? Lerp(phase.m_Front, side, turned / quarter)
                                        : Lerp(side, phase.m_Back, (turned - quarter) / quarter);
  return Vec3{stick.x, 0, stick.y} / length * limit * Clamp01(length);
}

/// Returns the velocity that covers the remaining distance in the remaining time.
Vec3 AppliedMovementSystemHandler::CoverDistance(Vec3 distance, float remainingTime, float deltaTime) {
  const Vec3 left = distance - m_Memory.m_CurrentDisplacement;
  const float length = distance.Length();
  Vec3 velocity = NearlyEqual(remainingTime, 0) ? Vec3() : left / remainingTime;
  if (velocity.Length() > length / deltaTime) velocity = velocity.Normalized() * length;

  m_Memory.m_CurrentDisplacement += velocity * deltaTime;
  if (m_Memory.m_CurrentDisplacement.Length() > length) {
    velocity = left;
    m_Memory.m_CurrentDisplacement = distance;
  }
  for (int axis = 0; axis < 3; ++axis) {
    if (Sign(left[axis]) == Sign(distance[axis])) continue;
    m_Memory.m_CurrentDisplacement = distance;  // it has overshot
    return {};
  }
  return velocity;
}

bool AppliedMovementSystemHandler::IsTargetInReach(const PawnContext& context) const {
  const float reach = context.m_MovementPhaseData->ReachBillboardTargetDistanceMaxSqr();
  return std::ranges::any_of(SeenSkaters(m_PawnProto->World(), context), [&](const SkaterHistory::Skater& other) {
    return other.m_networkId == context.m_Input.m_BillboardTargetNetworkID &&
           (other.m_position - GetCurrentPosition()).SquaredLength() <= reach;
  });
}

/// Overlapping skaters are pushed apart, but never over an edge.
Vec3 AppliedMovementSystemHandler::GetPushByOthers(const PawnContext& context) const {
  if (context.m_PhysicPhaseData->m_DesiredCollisionLayer != CollisionLayer::Player) return {};
  const float radius = m_CharacterController->Radius();
  const Vec3 position = GetCurrentPosition();
  const auto others = SeenSkaters(m_PawnProto->World(), context);
  const Vec3 push =
      Zanter::GetPushByOthers(others, {m_PawnProto->NetworkID(), position}, radius, m_PawnProto->Height());
  const bool isSafe = push == Vec3::Zero || !m_Memory.m_IsGrounded ||
                      m_CharacterController->HasGroundAt(position + push.Normalized() * radius);
  return isSafe ? push : Vec3();
}

/// Pulls the pawn towards its target, but never pushes it away.
Vec3 AppliedMovementSystemHandler::GetSnapVelocity(const PawnContext& context, Vec3 velocity) const {
  const MovementPhaseData& phase = *context.m_MovementPhaseData;
  const Ref<Node>& target = context.m_CameraPhaseData ? context.m_TargetTransform : context.m_BillboardTargetTransform;
  if (!target || !phase.IsSnapInTimeRange(context.m_AbilityTime)) return velocity;

  const Vec3 position = GetCurrentPosition(), fromTarget = position - target->Position();
  if (fromTarget.SquaredLength() > phase.SnapDistanceAcquiredSqr()) return velocity;

  const Vec3 direction = fromTarget.Normalized();
  Vec3 snap = target->Position() + direction * phase.m_SnapDistance - position;
  snap.y = 0;
  const float remainingTime = phase.m_SnapTimeRange.y - context.m_AbilityTime;
  if (remainingTime <= 0.001f) return snap;
  snap /= remainingTime;
  return snap - direction * Max(0, Dot(snap, direction));
}

Vec2 AppliedMovementSystemHandler::FilterInput(Vec2 input) const {
  if (!m_InputSettings) return input;
  return InputUtils::ClampInputToCardinalDirection(
      input, m_InputSettings->m_UpLSDeadZone, m_InputSettings->m_RightLSDeadZone, m_InputSettings->m_DownLSDeadZone,
      m_InputSettings->m_LeftLSDeadZone);
}

Vec3 AppliedMovementSystemHandler::GetNormalizedVelocity(const MovementPhaseData& phase) const {
  const auto part = [](float speed, float ahead, float back) {
    const float limit = speed >= 0 ? ahead : back;
    return limit > 0 ? speed / limit : 0;
  };
  const Vec3 local = ToLocal(m_Memory.m_MovementVelocity);
  return Vec3{part(local.x, phase.m_Right, phase.m_Left), part(local.y, phase.m_Up, phase.m_Down),
              part(local.z, phase.m_Front, phase.m_Back)}
      .Normalized();
}

Vec3 AppliedMovementSystemHandler::ToLocal(Vec3 direction) const {
  return m_CharacterController->GetNode().Rotation().Inverse() * direction;
}
Vec3 AppliedMovementSystemHandler::ToWorld(Vec3 direction) const {
  return m_CharacterController->GetNode().Rotation() * direction;
}

// State from the server, and its display

void AppliedMovementSystemHandler::LoadProtoState(const ProtoStateLocalMessageData& state, int32_t,
                                                  const PawnPredictionContext& prediction) {
  m_IsMovementAllowed = state.m_IsMovementAllowed;
  if (state.m_CommonStateData.m_NormalizedVelocity.IsFinite()) {
    m_NormalizedVelocity = state.m_CommonStateData.m_NormalizedVelocity;
  }
  const std::optional<ReceivedPose> pose = ReceivedPose::Of(state.m_CommonStateData);
  if (!pose) return;

  const MovementPhaseData& phase = *m_PawnProto->Context().m_MovementPhaseData;
  if (phase.m_DisplacementType == Displacement::FollowInstigatorProjectile) {
    return m_CharacterController->Move(pose->m_position - GetCurrentPosition());
  }
  if (!prediction.IsRollback()) return;
  if (m_NewestTick == GameTime::InvalidTick) {
    m_LastShownPosition = pose->m_position;  // the player has just got the pawn, so there is nothing to smooth
  } else if (prediction.PredictionResult() == PawnPredictionContext::Result::MovementError) {
    m_RollbackTime = 0;
  } else {
    m_WasRolledBack = true;
  }
  if (state.m_Unreplicated.m_Movement) m_Memory = *state.m_Unreplicated.m_Movement;
  SetReceivedPosition(pose->m_position);
  m_CharacterController->GetNode().SetRotation(pose->m_rotation);
}

/// Snapshots round positions. A pawn that stands on the very edge of a platform can therefore be received beside it,
/// where it would fall, and be corrected again by each snapshot. If there is ground within the rounding error, the pawn
/// is placed on that ground instead.
void AppliedMovementSystemHandler::SetReceivedPosition(Vec3 position) {
  constexpr float error = 0.6f * MessageCompressors::DefaultPrecision;  // half a step, with a margin
  Node& body = m_CharacterController->GetNode();
  const auto isOnGround = [&](Vec3 offset) {
    body.SetPosition(position + offset);
    m_CharacterController->Move(Vec3::Up * (-4 * error));
    return m_CharacterController->IsGrounded();
  };
  const std::array offsets = {Vec3{error, error, error}, Vec3{-error, error, error}, Vec3{error, error, -error},
                              Vec3{-error, error, -error}};
  if (isOnGround({}) || std::ranges::none_of(offsets, isOnGround)) body.SetPosition(position);
}

void AppliedMovementSystemHandler::FillProtoState(ProtoStateLocalMessageData& state) const {
  state.m_Unreplicated.m_Movement = m_Memory;
}

void AppliedMovementSystemHandler::LoadProtoState(const ProtoStateRemoteMessageData&, int32_t) {
  throw std::logic_error("A predicted pawn takes no remote state");
}

/// Returns the pose of the visible body, interpolated between the last two ticks by the time since the last one. The
/// frame rate may be higher than the tick rate.
Pose AppliedMovementSystemHandler::GetShownPose(float deltaTime) {
  m_TimeSinceTick = Clamp(m_TimeSinceTick + deltaTime - std::exchange(m_TickedTime, 0.0f), 0, m_TickDuration);
  const Pose body = m_CharacterController->GetNode().WorldPose();
  if (m_TickDuration <= 0) return body;
  const float progress = m_TimeSinceTick / m_TickDuration;
  return {Lerp(m_PoseBeforeTick.m_position, body.m_position, progress),
          Slerp(m_PoseBeforeTick.m_rotation, body.m_rotation, progress)};
}

/// Decides whether a correction is visible enough to be smoothed. The client learns of a hit only after the push has
/// begun, as an ability that wasn't predicted. Most such corrections hardly move the pawn, and smoothing would only
/// delay the view. A respawn moves it too far to be smoothed.
bool AppliedMovementSystemHandler::ShouldSmooth(float distance, float deltaTime) const {
  constexpr float min = 0.15f, max = 4;  // metres
  return distance > min + m_Memory.m_MovementVelocity.Length() * deltaTime && distance < max;
}

/// Returns whether the predicted clock has jumped. To catch up with the server it skips four ticks or more.
bool AppliedMovementSystemHandler::HasClockJumped(float deltaTime) const {
  constexpr float minJump = 0.05f;  // seconds
  return m_TickedTime > deltaTime + minJump;
}

void AppliedMovementSystemHandler::OnUpdate(float deltaTime, PawnContext&) {
  const bool isCorrected = std::exchange(m_WasRolledBack, false) || HasClockJumped(deltaTime);
  if (const Ref<Node> visual = m_PawnProto->ProtoBB().CurrentProtoVisual()) {
    const Pose body = GetShownPose(deltaTime);
    const float distance = Distance(std::exchange(m_LastShownPosition, body.m_position), body.m_position);
    if (isCorrected && ShouldSmooth(distance, deltaTime)) m_RollbackTime = 0;
    const Curve* curve =
        m_AppliedMovementSettings ? &m_AppliedMovementSettings->m_ClientRollbackLerpSpeedCurve : nullptr;
    const float share = curve && !curve->Keys().empty() ? curve->At(m_RollbackTime) : 1;
    visual->SetPosition(Lerp(visual->Position(), body.m_position, share));
    visual->SetRotation(Lerp(visual->Rotation(), body.m_rotation, share));
  }
  m_RollbackTime += deltaTime;
}

}  // namespace Zanter
