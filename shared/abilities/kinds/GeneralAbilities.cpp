#include "shared/abilities/kinds/GeneralAbilities.h"

#include "shared/abilities/system/AbilityUtils.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

// Basic

void BasicAbility::OnStart() {
  if (m_AbilityData) PushEffects(Data().m_StartEffectData);
}

void BasicAbility::OnStop() {
  if (m_AbilityData) PushEffects(Data().m_StopEffectData);
}

AbilityStatus BasicAbility::OnUpdate(float) {
  return DoneIf(!m_AbilityData || (ContainerDuration() > 0 && IsTimeOver()) ||
                (Data().m_StopAbilityOnMoveInput && Owner().Context().m_Input.IsMoveInput()) ||
                (Data().m_StopAbilityIfPositiveHealth && !Owner().IsDead()));
}

// Toggle

void ToggleAbility::OnInitialize(const BaseAbilityData& data) {
  m_CurrentState = TakeData(data, "ToggleAbility") ? State::Init : State::Error;
}

void ToggleAbility::OnStartRollback() {
  if (m_AbilityData) m_CurrentState = State::Active;
}

AbilityStatus ToggleAbility::OnUpdate(float) {
  const State next = UpdateState();
  const State previous = std::exchange(m_CurrentState, next);
  if (next != previous) OnAbilitySubStateChange(int32_t(previous), int32_t(next));
  return DoneIf(next != State::Active);
}

ToggleAbility::State ToggleAbility::UpdateState() {
  if (m_CurrentState == State::Init) return State::Active;
  return m_CurrentState == State::Active && IsFinished() ? State::Done : m_CurrentState;
}

bool ToggleAbility::IsFinished() {
  return ConsumeInput() || (ContainerDuration() > 0 && IsTimeOver()) ||
         !AbilityUtils::CheckCostOnGameplayEffect(Data().m_CostAtStart, Owner());
}

std::string ToggleAbility::GetDebugDescription() const { return DescribeState(NameOf(m_CurrentState)); }

// Resource

void ResourceAbility::OnInitialize(const BaseAbilityData& data) {
  if (!TakeData(data, "RessourceAbility")) m_AbilityState.m_CurrentState = State::Error;
}

GameplayAttribute ResourceAbility::Resource() const {
  const GameplayAttributes& attributes = Owner().AbilitySystem().Attributes();
  if (Data().m_AttributeType == RuntimeGameplayAttributeType::Stamina) return attributes.m_Stamina;
  return Data().m_AttributeType == RuntimeGameplayAttributeType::Mana ? attributes.m_Mana : GameplayAttribute();
}

void ResourceAbility::OnStart() {
  if (!m_AbilityData) return;
  m_AbilityState.m_PreviousValue = m_AbilityState.m_CurrentValue = Resource().Value();
  m_CurrentValueMax = Resource().m_MaxValue;
  m_AbilityState.m_RegenDelay = Data().m_RegenDelay;
}

AbilityStatus ResourceAbility::OnUpdate(float deltaTime) {
  const State previous = m_AbilityState.m_CurrentState;
  if (previous == State::Error) return AbilityStatus::Done;
  m_AbilityState.m_CurrentValue = Resource().Value();
  SignalEmptiness();
  const State next = UpdateState(deltaTime);
  m_AbilityState.m_PreviousValue = m_AbilityState.m_CurrentValue;
  if (next != previous) {
    LeaveState(previous);
    OnAbilitySubStateChange(int32_t(previous), int32_t(next));
    m_AbilityState.m_CurrentState = next;
  }
  return AbilityStatus::Running;
}

void ResourceAbility::SignalEmptiness() const {
  const bool isEmpty = m_AbilityState.m_CurrentValue <= 0, wasEmpty = m_AbilityState.m_PreviousValue <= 0;
  if (isEmpty == wasEmpty) return;
  WithdrawFeedback();
  RequestFeedback(isEmpty ? Data().m_EmptyFeedbackIdentifierStart : Data().m_EmptyFeedbackIdentifierStop);
}

ResourceState ResourceAbility::UpdateState(float deltaTime) {
  StateRecord& state = m_AbilityState;
  const bool isFull = state.m_CurrentValue >= m_CurrentValueMax;
  if (state.m_CurrentState == State::Standby) return isFull ? State::Standby : State::Delay;

  if (Owner().HasAtLeastOneTag(Data().m_RegenBlockByTags) || state.m_CurrentValue < state.m_PreviousValue) {
    state.m_RegenDelay = Data().m_RegenDelay;
    return State::Delay;
  }
  if (state.m_CurrentState == State::Delay) {
    state.m_RegenDelay -= deltaTime;
    return state.m_RegenDelay <= 0 ? State::Running : State::Delay;
  }
  if (isFull) return State::Standby;
  Regenerate(deltaTime);
  return State::Running;
}

void ResourceAbility::Regenerate(float deltaTime) {
  m_AbilityState.m_CurrentTickRate -= deltaTime;
  if (m_AbilityState.m_CurrentTickRate >= 0) return;
  m_AbilityState.m_CurrentTickRate = Data().m_TickRate;
  PushEffects(Data().m_RegenResource);
}

void ResourceAbility::LeaveState(State state) {
  if (state == State::Delay) m_AbilityState.m_RegenDelay = Data().m_RegenDelay;
  if (state == State::Running) m_AbilityState.m_CurrentTickRate = Data().m_TickRate;
}

std::string ResourceAbility::GetDebugDescription() const {
  return DescribeState(NameOf(m_AbilityState.m_CurrentState));
}

}  // namespace Zanter
