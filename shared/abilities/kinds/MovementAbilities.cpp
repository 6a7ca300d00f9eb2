#include "shared/abilities/kinds/MovementAbilities.h"

#include "base/logging/Logs.h"
#include "engine/physics/CharacterController.h"
#include "shared/abilities/system/AbilityUtils.h"
#include "shared/abilities/system/IAbilityAuthority.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

// Sprint

void SprintAbility::OnInitialize(const BaseAbilityData& data) {
  if (!TakeData(data, "SprintAbility")) m_AbilityState.m_CurrentState = State::Error;
  m_CurrentTickRate = 0;
}

AbilityStatus SprintAbility::OnUpdate(float deltaTime) {
  const State previous = m_AbilityState.m_CurrentState, next = NextState();
  if (next != previous) {
    EnterState(next);
    OnAbilitySubStateChange(int32_t(previous), int32_t(next));
  }
  if (next == State::Sprinting && Owner().AbilitySystem().HasAuthority()) Drain(deltaTime);
  return DoneIf(next == State::Done);
}

SprintState SprintAbility::NextState() {
  switch (const State state = m_AbilityState.m_CurrentState) {
    case State::Init: return State::SprintStart;
    case State::SprintStart: return ConsumeInput() ? State::SprintEnd : IsContainerOver() ? State::Sprinting : state;
    case State::Sprinting: return ConsumeInput() ? State::SprintEnd : state;
    case State::SprintEnd: return IsContainerOver() ? State::Done : state;
    default: return state;
  }
}

void SprintAbility::EnterState(State state) {
  m_AbilityState.m_CurrentState = state;
  if (state == State::SprintStart) SwitchToNewPhaseDataContainer(Data().m_SprintStartPhaseDataContainer);
  if (state == State::Sprinting) SwitchToNewPhaseDataContainer(Data().m_SprintingPhaseDataContainer);
  if (state == State::SprintEnd) SwitchToNewPhaseDataContainer(Data().m_SprintEndPhaseDataContainer);
}

void SprintAbility::Drain(float deltaTime) {
  m_CurrentTickRate -= deltaTime;
  if (m_CurrentTickRate > 0) return;
  m_CurrentTickRate += Data().m_TickRate;
  PushEffects(Data().m_Resource);
}

std::string SprintAbility::GetDebugDescription() const { return DescribeState(NameOf(m_AbilityState.m_CurrentState)); }

// Teleport

const PhaseDataContainer& TeleportAbility::GetDefaultPhaseDataContainer() const {
  return m_AbilityData ? Data().m_AimingPhaseDataContainer : BaseAbility::GetDefaultPhaseDataContainer();
}

void TeleportAbility::OnInitialize(const BaseAbilityData& data) {
  m_AbilityState.m_CurrentState = TakeData(data, "TeleportAbility") ? State::None : State::Error;
}

void TeleportAbility::OnReset() {
  Ability::OnReset();
  m_Marker.Return();
  m_TeleportPosition.reset();
}

void TeleportAbility::OnStart() {
  if (!m_AbilityData) return;
  PushEffects(Data().m_StartEffectData);
  m_Marker.Request(*this, Data().m_AimableObjectID);
}

void TeleportAbility::OnStop() {
  if (m_AbilityData) PushEffects(Data().m_StopEffectData);
  m_Marker.Return();
}

AbilityStatus TeleportAbility::OnUpdate(float) {
  if (m_AbilityState.m_CurrentState == State::Aiming) Aim();
  const State previous = m_AbilityState.m_CurrentState, next = NextState();
  if (next == previous) return AbilityStatus::Running;
  EnterState(next);
  OnAbilitySubStateChange(int32_t(previous), int32_t(next));
  return DoneIf(next == State::Done);
}

TeleportState TeleportAbility::NextState() {
  switch (const State state = m_AbilityState.m_CurrentState) {
    case State::None: return State::Aiming;
    case State::Aiming: return ConsumeInput() ? State::Execute : state;
    case State::Execute: return IsContainerOver() ? State::Recovery : state;
    case State::Recovery: return IsContainerOver() ? State::Done : state;
    default: return state;
  }
}

void TeleportAbility::EnterState(State state) {
  m_AbilityState.m_CurrentState = state;
  m_Marker.Hide();
  if (state == State::Aiming) {
    m_TeleportPosition.reset();
    SwitchToNewPhaseDataContainer(Data().m_AimingPhaseDataContainer);
  }
  if (state == State::Execute) Execute();
  if (state == State::Recovery) SwitchToNewPhaseDataContainer(Data().m_RecoveryPhaseDataContainer);
}

/// A teleport leads through the doors through which its owner can skate.
void TeleportAbility::Aim() {
  Vec3 ground;
  if (!AbilityUtils::FindValidPosition(Owner(), Data().m_MaximumDistance, ground)) return;
  m_TeleportPosition = AbilityUtils::StopAtDoor(Owner(), ground, Owner().CharacterController().BlockedBy().m_ignored);
  m_Marker.Aim(m_TeleportPosition, Vec3::Forward);
}

void TeleportAbility::Execute() {
  SwitchToNewPhaseDataContainer(Data().m_ExecutePhaseDataContainer);
  // Players who aim over the wall of the arena find no ground at all.
  Vec3 ground;
  if (!m_TeleportPosition && AbilityUtils::FindValidPosition(Owner(), Data().m_MaximumDistance, ground)) {
    RequestFeedback(FeedbackTableIdentifier::SimpleAttack_HitEnv);
  }
  IAbilityAuthority* authority = Authority();
  if (!authority) return;
  if (m_TeleportPosition) {
    authority->Teleport(*this, *m_TeleportPosition);
  } else if (!Data().m_UseCoolDownWhenNoValidPosition) {
    constexpr float Pause = 2;  // seconds; otherwise players could make themselves invulnerable again and again
    Owner().AbilitySystem().ShortenCooldown(m_AbilityData, Pause);
  }
}

// Jump

void JumpAbility::OnStart() { Logs::LogInfo(Logs::Cat::ABILITIES, "Jump - On Start"); }
void JumpAbility::OnStop() { Logs::LogInfo(Logs::Cat::ABILITIES, "Jump - On Stop"); }

}  // namespace Zanter
