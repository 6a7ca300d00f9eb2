#include "client/game/match/legacy/PlayerBHV.h"

#include "client/game/match/legacy/ForceBundle.h"
#include "client/game/match/legacy/PlayerInfo.h"
#include "client/game/match/props/BallBHV.h"
#include "client/game/pawn/animation/AnimationEventHandler.h"
#include "client/game/pawn/animation/AnimatorParameterHandler.h"
#include "engine/animation/Animator.h"
#include "engine/content/Content.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"

namespace Zanter {

using Parameters = AnimatorParameterHandler;

Ref<PlayerForceBundle> PlayerBlackboard::PlayerForceBundle() const {
  return dynamic_cast<Zanter::PlayerForceBundle*>(m_ForceBundle.Get());
}

PlayerBHV::PlayerBHV(uint8_t playerID) : m_playerID(playerID) {}

/// The ball that the player holds must stay in the arena.
PlayerBHV::~PlayerBHV() {
  const Ref<BallBHV> ball = m_playerModel ? BallBHV::OfMatch(*m_playerModel->GetWorld()) : nullptr;
  if (ball && ball->GetBallOwner() == this) ball->DetachBallFromHand();
  m_fxManager.OnDestroy();
  if (const auto events = m_playerModel ? m_playerModel->Find<AnimationEventHandler>() : nullptr) {
    events->Setup(nullptr, nullptr);
  }
}

void PlayerBHV::Initialize(Node& owner, std::shared_ptr<const SpawnInfoMessageData> spawnInfo,
                           const GlobalConfigsAsset& configs) {
  m_configs = &configs;
  m_playerSpawnInfo = std::move(spawnInfo);
  m_playerBB.m_playerAudioManager.SetupPresets(m_playerSpawnInfo->m_presets);

  m_playerBB.m_playerBHV = this;
  m_playerBB.m_playerModel = m_playerModel;
  m_playerBB.m_playerInfo = m_playerModel->Find<PlayerInfo>();
  m_playerBB.m_playerInfo->m_player = this;
  if (const Ref<PlayerForceBundle> forces = configs.m_playerForceBundleAsset) {
    m_forceBundle = owner.GetWorld()->Get<Content>()->Copy(*forces);
  }
  m_playerBB.Initialize(owner, *this, m_forceBundle.get());
  m_playerBB.m_AnimController = m_playerModel->Find<Animator>();
  m_playerBB.m_playerAudioManager.Setup(m_playerModel);
  if (const auto events = m_playerModel->Find<AnimationEventHandler>()) {
    events->Setup(&m_playerBB.m_playerAudioManager, nullptr);
  }
  m_playerEventContainer.emplace(this);
  m_fxManager.Initialize(&m_playerBB);

  m_currentVelocity = m_groundNormal = {};
  m_isGrounded = false;
  m_acceleration = 0;
  m_playerRotation = m_playerSpawnInfo->m_rotation.Normalized();
}

// Updates

void PlayerBHV::OnUpdateInternal(float deltaTime) {
  if (!m_playerModel) return;
  SmoothRotation(deltaTime);
  TurnWheels(deltaTime);
  UpdateBallParameters();
  m_fxManager.OnUpdate(deltaTime);
  UpdateFootDetails();
}

/// If the directions are opposite, a linear blend would never rotate the model.
void PlayerBHV::SmoothRotation(float deltaTime) {
  const Vec3 target = m_playerRotation * Vec3::Forward, up = m_playerRotation * Vec3::Up;
  const Vec3 forward = m_playerModel->Forward();
  const float step = m_configs->m_PlayerForwardSmoothingSpeed * deltaTime;
  const bool isOpposite = Abs(Dot(forward, target) + 1) <= 0.01f;
  const Vec3 turned = isOpposite ? Quat::AngleAxis(step * 180, up) * forward : Lerp(forward, target, step);
  m_playerModel->SetRotation(Quat::LookRotation(turned, up));
}

void PlayerBHV::TurnWheels(float deltaTime) {
  constexpr float WheelRadius = 0.06f;
  const float degrees = Dot(m_currentVelocity, m_playerModel->Forward()) * deltaTime / WheelRadius * -DegreesPerRadian;
  for (const Ref<Node>& wheel : m_playerBB.m_playerInfo->m_WheelsBones) {
    if (wheel)
      wheel->SetLocalRotation((wheel->LocalPose().m_rotation * Quat::AngleAxis(degrees, Vec3::Right)).Normalized());
  }
}

void PlayerBHV::UpdateBallParameters() {
  const Ref<Node> ball = BallBHV::ModelOfMatch(*m_playerModel->GetWorld());
  if (!ball) return;
  const Vec3 toBall = ball->Position() - m_playerModel->Position();
  Animator& animator = *m_playerBB.m_AnimController;
  animator.Set(
      Parameters::m_ballAngleRTCPID,
      SignedAngle(ProjectOnPlane(toBall, Vec3::Up), ProjectOnPlane(m_playerModel->Forward(), Vec3::Up), Vec3::Up));
  animator.Set(Parameters::m_ballDistanceRTCPID, toBall.Length());
  animator.Set(Parameters::m_ballHeightRTCPID, toBall.y);
}

void PlayerBHV::UpdateFootDetails() {
  const PlayerInfo& info = *m_playerBB.m_playerInfo;
  if (!info.LeftFoot() || !info.RightFoot()) return;
  const Pose model = m_playerModel->WorldPose();
  const Vec3 left = RelativePose(model, info.LeftFoot()->WorldPose()).m_position;
  const Vec3 right = RelativePose(model, info.RightFoot()->WorldPose()).m_position;
  const float leftStep = left.z - std::exchange(m_lastLeftFootPosition, left).z;
  const float rightStep = right.z - std::exchange(m_lastRightFootPosition, right).z;

  using enum FootDetails;
  FootDetails details = left.z > right.z ? FrontLeftFoot : right.z > left.z ? FrontRightFoot : None;
  if (leftStep < 0 && rightStep > 0) details = PassinRightFoot;
  if (leftStep > 0 && rightStep < 0) details = PassingLeftFoot;
  if (std::exchange(m_currentFootDetails, details) != details) {
    m_playerBB.m_AnimController->Set(Parameters::m_footDetailsRTCPID, float(details));
  }
}

// Snapshots

Vec3 PlayerBHV::ModelPosition(const PlayerStateMessageData& state) const {
  return state.m_Position - state.m_GroundNormal * m_configs->m_PlayerPhysicRadius;
}

void PlayerBHV::OnReplicaState(const PlayerStateMessageData& state) {
  m_playerRotation = state.m_PlayerRotation.Normalized();
  m_groundNormal = state.m_GroundNormal;
  m_playerModel->SetPosition(ModelPosition(state));
  m_playerBB.m_rigidBodyPosition = state.m_Position;
  m_currentVelocity = state.m_Velocity;
  m_acceleration = state.m_Acceleration;
  Animator& animator = *m_playerBB.m_AnimController;
  if (std::exchange(m_isGrounded, state.m_IsGrounded) != state.m_IsGrounded) {
    animator.Set(Parameters::m_isGroundedRTCPID, m_isGrounded);
  }
  m_whipPlayerID = state.m_WhipPlayerID;
  m_currentContactForce = state.m_CurrentContactForce;
  animator.Set(Parameters::m_contactAngleRTCPID,
               SignedAngle(m_playerRotation * Vec3::Forward, m_currentContactForce, m_playerRotation * Vec3::Up));
  animator.Set(Parameters::m_contactForceRTCPID, m_currentContactForce.Length());
}

void PlayerBHV::OnInterpolateReplicaState(const PlayerStateMessageData& last, const PlayerStateMessageData& next,
                                          float ratio) {
  m_playerRotation = Slerp(last.m_PlayerRotation.Normalized(), next.m_PlayerRotation.Normalized(), ratio);
  if (last.m_GroundNormal != Vec3::Zero && next.m_GroundNormal != Vec3::Zero) {
    m_groundNormal = Lerp(last.m_GroundNormal, next.m_GroundNormal, ratio);
  }
  m_playerModel->SetPosition(Lerp(ModelPosition(last), ModelPosition(next), ratio));
  m_playerBB.m_rigidBodyPosition = Lerp(last.m_Position, next.m_Position, ratio);
}

// Collisions with players, and the ball

void PlayerBHV::PlayerImpactedByAnotherPlayer(const PlayerBHV& other) {
  const Vec3 toOther = other.m_playerModel->Position() - m_playerModel->Position();
  m_playerBB.m_AnimController->Set(Parameters::m_impactAngleRTCPID,
                                   SignedAngle(toOther, m_playerModel->Forward(), m_playerModel->Up()));
}

void PlayerBHV::EquipBall(bool equip) {
  m_preventBallGrabTimer = equip ? -1 : m_configs->m_PreventBallPickupAfterPickupDuration;
}

}  // namespace Zanter
