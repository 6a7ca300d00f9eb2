#include "client/game/pawn/animation/SwipeAttackPrecisionHandler.h"

#include "client/game/pawn/animation/IsAttackingStateMachineEvent.h"
#include "engine/animation/Animator.h"
#include "shared/abilities/system/AbilityUtils.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/core/PawnScrutelData.h"
#include "shared/pawn/data/AnimationSettings.h"
#include "shared/pawn/data/PawnUtils.h"

namespace Zanter {
namespace {

/// Returns an angle that changes continuously all around the pad, except between 0 and 360.
float RosaceAngle(Vec2 swipe) {
  if (Abs(swipe.y) < 0.005f) return swipe.x < 0 ? 90 : 270;
  if (Abs(swipe.x) < 0.01f) return swipe.y > 0 ? 180 : 360;
  return Atan2(swipe.x, swipe.y) * DegreesPerRadian + 180;
}

float SlopeAngle(Vec2 swipe) { return swipe.x == 0 ? 0 : Atan2(swipe.y / swipe.x, 1) * DegreesPerRadian; }

}  // namespace

SwipeAttackPrecisionHandler* SwipeAttackPrecisionHandler::Of(const PawnProto& pawn) {
  return static_cast<SwipeAttackPrecisionHandler*>(pawn.GetHandler(HandlerID::SwipeAttackPrecision));
}

void SwipeAttackPrecisionHandler::OnInitialize(PawnProto& owner) {
  if (const auto& configs = owner.World().Tables().m_GlobalConfigs) m_AnimationSettings = configs->m_AnimationSettings;
  if (m_RightAnchor) m_RightAnchor->SetLocalRotation(m_InitialWeaponLocalRotation);  // resets the previous body
  ResetCallback();
  Reset();
  const ProtoVisual& visual = owner.ProtoBB().CurrentVisual();
  m_RightAnchor = visual.m_RightAnchor;
  m_UpperChest = visual.m_Spine2Transform;
  if (m_RightAnchor) m_InitialWeaponLocalRotation = m_RightAnchor->LocalPose().m_rotation;
  m_CanUseSwipeAttack = visual.m_AnimController && visual.m_AnimController->Has(HashSwipeUnitAngle);
}

void SwipeAttackPrecisionHandler::LoadProtoState(const ProtoStateLocalMessageData& state, int32_t,
                                                 const PawnPredictionContext&) {
  m_SwipeStartPointFromServer = state.m_SwipeAttackData.m_SwipeStartPoint;
  m_SwipeEndPointFromServer = state.m_SwipeAttackData.m_SwipeEndPoint;
}

void SwipeAttackPrecisionHandler::LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t) {
  m_UseAttackAnimationRosace = true;
  m_SwipeAngle = state.m_SwipeAttackRemoteData.m_SwipeUnitAngle;
  SetAnimationParameters();
}

void SwipeAttackPrecisionHandler::OnUpdate(float, PawnContext&) {
  if (m_IsControlledLocally) RegisterCallbacks();
  if (m_CurrentState != AttackPrecsionState::InActive) SetAnimationParameters();
  m_PawnProto->Recording().OnUpdate(m_FirstSwipePoint, m_LastSwipePoint);
}

void SwipeAttackPrecisionHandler::SetAnimationParameters() const {
  Animator* animator = m_PawnProto->ProtoBB().CurrentVisual().m_AnimController.Get();
  if (!m_CanUseSwipeAttack || !animator) return;
  animator->Set(HashUseAttackRosace, m_UseAttackAnimationRosace);
  animator->Set(HashSwipeUnitAngle, m_UseAttackAnimationRosace || m_IsDiagonalSwipe ? m_SwipeAngle : 0);
}

// Start of an attack

void SwipeAttackPrecisionHandler::RegisterCallbacks() {
  const Ref<Animator>& animator = m_PawnProto->ProtoBB().CurrentVisual().m_AnimController;
  if (m_IsAttackingEvents || !animator) return;
  m_IsAttackingEvents = animator->GetNode().Find<IsAttackingStateMachineEvent>();
  if (!m_IsAttackingEvents) return;
  m_IsAttackingEvents->OnStateEntered.Add(Bind<&SwipeAttackPrecisionHandler::OnAttackAnimationStart>(this));
}

void SwipeAttackPrecisionHandler::ResetCallback() {
  if (const auto events = std::exchange(m_IsAttackingEvents, {})) events->OnStateEntered.RemoveAllOf(this);
}

void SwipeAttackPrecisionHandler::Reset() {
  m_FirstSwipePoint = m_LastSwipePoint = {};
  m_AttackAnimationDuration = m_AttackAnimationTime = m_BlendTime = m_SwipeAngle = 0;
  m_IsDiagonalSwipe = false;
  m_CurrentState = AttackPrecsionState::InActive;
}

void SwipeAttackPrecisionHandler::OnAttackAnimationStart(Animator&, const AnimationState& state) {
  if (!m_CanRun) return;
  Reset();
  // An earlier bend of the arm may have been interrupted.
  if (m_RightAnchor) m_RightAnchor->SetLocalRotation(m_InitialWeaponLocalRotation);
  if (state.m_length <= 0 || !m_AnimationSettings) return;
  if (m_PawnProto->IsLocalPredictionEnabled()) {
    const ControlInputClass& command = m_PawnProto->Context().m_Input;
    StartAttackPrecision(command.m_SwipeStartPoint, command.m_SwipeEndPoint);
  } else {
    StartAttackPrecision(m_SwipeStartPointFromServer, m_SwipeEndPointFromServer);
  }
  m_AttackAnimationDuration = state.m_length;
  m_AttackAnimationTime = state.m_length * state.m_time;
  m_BlendOutDuration = (1 - Clamp01(m_AnimationSettings->m_BlendOutStartRatio)) * state.m_length;
}

void SwipeAttackPrecisionHandler::StartAttackPrecision(Vec2 firstPoint, Vec2 lastPoint) {
  if (!m_AnimationSettings || (firstPoint == m_FirstSwipePoint && lastPoint == m_LastSwipePoint)) return;
  m_FirstSwipePoint = firstPoint;
  m_LastSwipePoint = lastPoint;
  m_CurrentState = AttackPrecsionState::BlendIn;
  m_TapAttack = firstPoint == lastPoint;
  m_SwipeAngle = m_UseAttackAnimationRosace ? RosaceAngle(lastPoint - firstPoint) : SlopeAngle(lastPoint - firstPoint);
  m_IsDiagonalSwipe = Abs(m_SwipeAngle) > m_AnimationSettings->m_HorizontalAttackThresholdAngle &&
                      m_SwipeAngle < 90 - m_AnimationSettings->m_VerticalAttackThresholdAngle;
  FindSwipeExtent();
}

/// The points are stored relative to the skater, who continues to move during the attack.
void SwipeAttackPrecisionHandler::FindSwipeExtent() {
  const ProtoVisual& visual = m_PawnProto->ProtoBB().CurrentVisual();
  const float pitch = Quat::LookRotation(m_PawnProto->m_ControlInput.m_CameraForward).ToEuler().x;
  const auto extent = AbilityUtils::ComputeSwipePointExtent(*m_PawnProto, pitch, m_FirstSwipePoint, m_LastSwipePoint);
  m_HasSwipeExtent = extent.has_value();
  if (!m_HasSwipeExtent) return;
  const Pose body = visual.m_Root->WorldPose();
  m_First3DSwipePointExtent = RelativePose(body, {extent->m_FirstPointExtent}).m_position;
  m_Last3DSwipePointExtent = RelativePose(body, {extent->m_LastPointExtent}).m_position;
}

// Bending the arm

void SwipeAttackPrecisionHandler::OnLateUpdate(float deltaTime) {
  if (!m_RightAnchor || !m_UpperChest) return;
  switch (m_CurrentState) {
    case AttackPrecsionState::InActive: return;
    case AttackPrecsionState::BlendIn: return BlendIn(deltaTime);
    case AttackPrecsionState::Active: return Hold(deltaTime);
    case AttackPrecsionState::BlendOut: return BlendOut(deltaTime);
  }
}

void SwipeAttackPrecisionHandler::BlendIn(float deltaTime) {
  const float duration = m_AnimationSettings->m_BlendInDuration;
  m_BlendTime += deltaTime;
  m_WeaponDistanceToAttackPlane = {};
  AimWeapon(m_BlendTime < duration ? m_BlendTime / duration : 1);
  if (m_BlendTime <= duration) return;
  m_CurrentState = AttackPrecsionState::Active;
  m_AttackAnimationTime = m_BlendTime;
}

void SwipeAttackPrecisionHandler::Hold(float deltaTime) {
  m_AttackAnimationTime += deltaTime;
  AimWeapon(1);
  if (m_HasSwipeExtent && !m_TapAttack) {
    const Vec3 grip = m_RightAnchor->Position();
    m_WeaponDistanceToAttackPlane = m_SwipeAttackPlane.Nearest(grip) - grip;
    MoveForeArm();
  }
  if (m_AttackAnimationTime <= m_AttackAnimationDuration * Clamp01(m_AnimationSettings->m_BlendOutStartRatio)) return;
  m_CurrentState = AttackPrecsionState::BlendOut;
  m_AttackAnimationTime = m_BlendTime = 0;
  m_WeaponDeltaLocalRotation = m_RightAnchor->LocalPose().m_rotation;
}

void SwipeAttackPrecisionHandler::BlendOut(float deltaTime) {
  m_BlendTime += deltaTime;
  const float ratio = m_BlendOutDuration > 0 ? Clamp01(m_BlendTime / m_BlendOutDuration) : 1;
  m_WeaponDistanceToAttackPlane = Lerp(m_WeaponDistanceToAttackPlane, {}, ratio);
  MoveForeArm();
  m_WeaponDeltaLocalRotation = Slerp(m_WeaponDeltaLocalRotation, m_InitialWeaponLocalRotation, ratio);
  m_RightAnchor->SetLocalRotation(m_WeaponDeltaLocalRotation);
  if (m_BlendTime > m_BlendOutDuration) m_CurrentState = AttackPrecsionState::InActive;
}

void SwipeAttackPrecisionHandler::AimWeapon(float weight) {
  if (!m_HasSwipeExtent) return;
  m_RightAnchor->SetLocalRotation(m_InitialWeaponLocalRotation);  // animation clips don't reset it between frames
  const Pose body = m_PawnProto->ProtoBB().CurrentProtoVisual()->WorldPose();
  const Vec3 first = body.TransformPoint(m_First3DSwipePointExtent),
             last = body.TransformPoint(m_Last3DSwipePointExtent);
  Vec3 target = m_RightAnchor->Position() - first;
  m_SwipeAttackDir = target.Normalized();
  if (!m_TapAttack) {
    m_SwipeAttackPlane = Plane::Through(first, Cross(m_UpperChest->Position() - first, last - first));
    m_SwipeAttackDir = m_SwipeAttackPlane.m_normal;
    target = Cross(m_SwipeAttackPlane.m_normal, m_RightAnchor->Right());
  }
  const Quat turn = Slerp({}, Quat::FromTo(m_RightAnchor->Up(), target), weight);
  m_RightAnchor->SetRotation(turn * m_RightAnchor->Rotation());
}

void SwipeAttackPrecisionHandler::MoveForeArm() const {
  const Ref<Node>& foreArm = m_PawnProto->ProtoBB().CurrentVisual().m_RightForeArm;
  if (foreArm) foreArm->SetPosition(foreArm->Position() + m_WeaponDistanceToAttackPlane);
}

}  // namespace Zanter
