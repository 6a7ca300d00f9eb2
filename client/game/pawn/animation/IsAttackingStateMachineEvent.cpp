#include "client/game/pawn/animation/IsAttackingStateMachineEvent.h"

#include "engine/animation/Animator.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Zanter {

void IsAttackingStateMachineEvent::Describe(Schema<IsAttackingStateMachineEvent>& schema) {
  schema.Fields<&IsAttackingStateMachineEvent::m_States>();
}

void IsAttackingStateMachineEvent::WhenWoken() {
  m_Animator = GetNode().Find<Animator>();
  if (!m_Animator) return;
  m_Animator->m_entered.Add(Bind<&IsAttackingStateMachineEvent::OnStateEnter>(this));
  m_Animator->m_left.Add(Bind<&IsAttackingStateMachineEvent::OnStateExit>(this));
}

void IsAttackingStateMachineEvent::WhenDestroyed() {
  if (!m_Animator) return;
  m_Animator->m_entered.RemoveAllOf(this);
  m_Animator->m_left.RemoveAllOf(this);
}

bool IsAttackingStateMachineEvent::IsAttack(const AnimationState& state) const {
  return std::ranges::any_of(m_States, [&](std::string_view name) { return NameId(name) == state.m_id; });
}

void IsAttackingStateMachineEvent::OnStateEnter(const AnimationState& state) {
  if (IsAttack(state)) OnStateEntered.Raise(*m_Animator, state);
}

void IsAttackingStateMachineEvent::OnStateExit(const AnimationState& state) {
  if (IsAttack(state)) OnStateExited.Raise(*m_Animator, state);
}

}  // namespace Zanter
