#include "shared/abilities/kinds/SimpleAttackAbility.h"

#include "shared/abilities/combat/AttackCollisionComponent.h"
#include "shared/abilities/system/AbilityUtils.h"
#include "shared/abilities/system/IAbilityAuthority.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

const PhaseDataContainer& SimpleAttackAbility::GetDefaultPhaseDataContainer() const {
  return m_AbilityData ? Data().m_PhaseDataContainer : BaseAbility::GetDefaultPhaseDataContainer();
}

void SimpleAttackAbility::OnInitialize(const BaseAbilityData& data) {
  m_AbilityState.m_CurrentState = TakeData(data, "SimpleAttackAbility") ? State::Init : State::Error;
}

void SimpleAttackAbility::OnStart() {
  m_AbilityState.m_AttackId = Owner().IncrementAttackId();
  m_AbilityState.m_CameraAngleDegree = 0;
}

AbilityStatus SimpleAttackAbility::OnUpdate(float) {
  const State previous = m_AbilityState.m_CurrentState, next = NextState();
  if (next != previous) {
    EnterState(next);
    OnAbilitySubStateChange(int32_t(previous), int32_t(next));
  }
  return DoneIf(next == State::Done || next == State::Error);
}

SimpleAttackState SimpleAttackAbility::NextState() {
  switch (const State state = m_AbilityState.m_CurrentState) {
    case State::Init: return Data().m_UseLoopContainer ? State::Startup : State::Detect;
    case State::Startup: return IsContainerOver() ? State::Loop : state;
    case State::Loop: return ConsumeInput() ? State::Detect : state;
    case State::Detect: return IsContainerOver() ? State::Done : state;
    default: return state;
  }
}

void SimpleAttackAbility::EnterState(State state) {
  m_AbilityState.m_CurrentState = state;
  m_AbilityState.m_CurrentStateStartTick = CommandTime().m_tick;
  if (state == State::Startup) SwitchToNewPhaseDataContainer(Data().m_StartupPhaseDataContainer);
  if (state == State::Loop) SwitchToNewPhaseDataContainer(Data().m_LoopPhaseDataContainer);
  if (state == State::Detect) SwitchToNewPhaseDataContainer(Data().m_PhaseDataContainer);
}

void SimpleAttackAbility::UpdateCollisionPhase(PawnContext& context, WeaponAnchors anchor) {
  const CollisionPhaseData* phase = m_AbilityData ? FindCollisionPhase(anchor) : nullptr;
  if (!phase) return;
  const float pitch = Angle(context.m_Input.m_CameraForward, Vec3::Up) - 90;
  m_AbilityState.m_CameraAngleDegree = pitch;
  if (IAbilityAuthority* authority = Authority()) authority->Swing(*this, *phase);

  const auto swipe = AbilityUtils::ComputeSwipePointExtent(Owner(), pitch, Data().m_StartPoint, Data().m_EndPoint);
  const Ref<WeaponCollider>& weapon = WeaponColliderOf(anchor);
  if (!swipe || !weapon) return;
  for (int32_t i = 0; i < phase->m_WeaponColliderCount; ++i) {
    const Ref<Node> collider = weapon->GetTransform(i);
    if (collider) PlaceWeaponCollider(*collider, *swipe, float(i) / float(phase->m_WeaponColliderCount));
  }
}

/// Places the collider on an arc around the swipe pad's pivot. It points outwards and is rotated into the plane of the
/// swing.
void SimpleAttackAbility::PlaceWeaponCollider(Node& collider, const SwipeExtent& swipe, float ratio) const {
  const Node& pad = *Owner().ProtoBB().CurrentVisual().m_SwipePadPlaneTransform;
  const Node& parent = *pad.Parent();
  const Vec3 line = swipe.m_LastPointExtent - swipe.m_FirstPointExtent;
  float roll = Angle(line.Normalized(), parent.Right());
  if (swipe.m_FirstPoint.x != swipe.m_LastPoint.x && swipe.m_LastPoint.y < swipe.m_FirstPoint.y) roll = -roll;

  const Vec3 padPosition = pad.LocalPose().m_position;
  const Vec3 pivot = parent.WorldPose().TransformPoint({0, padPosition.y, 0});
  const Vec3 outwards = swipe.m_FirstPointExtent + line * ratio - pivot;
  collider.SetPosition(pivot + outwards.Normalized() * padPosition.z);
  collider.SetRotation(Quat::LookRotation(outwards, parent.Up()) * Quat::AngleAxis(roll, Vec3::Forward));
}

int32_t SimpleAttackAbility::GetIndexFromRatio(const CollisionPhaseData& phase, float ratio) {
  return phase.m_WeaponColliderCount < 2 ? 0 : int32_t(ratio * float(phase.m_WeaponColliderCount - 1) + 0.5f);
}

std::string SimpleAttackAbility::GetDebugDescription() const {
  return DescribeState(NameOf(m_AbilityState.m_CurrentState));
}

}  // namespace Zanter
