#include "base/core/StateMachine.h"

#include "engine/type/Names.h"

#include <algorithm>

namespace Zanter {

const std::string& State<>::Name() const {
  if (m_Name.empty()) m_Name = ClassName(*this);
  return m_Name;
}

void State<>::Register(Zanter::StateMachine* stateMachine, std::vector<State<>*> transitions) {
  m_StateMachine = stateMachine;
  m_Transitions = std::move(transitions);
}

void StateMachine::Register(State<>& state, std::vector<State<>*> transitions) {
  state.Register(this, std::move(transitions));
}

void StateMachine::Init(Transition transition) {
  if (m_Current) return;
  m_Current = transition.Destination;
  m_Current->InternalSetActivated(true);
  m_Current->InternalCallEnter();
}

void StateMachine::Update() {
  if (!m_Current) return;
  struct Processing {
    bool& m_flag;
    ~Processing() { m_flag = false; }
  } processing{m_Processing = true};
  if (const Transition next = m_Current->Update(); next.IsValid() && m_Current) Apply(next);
}

void StateMachine::ExplicitTransition(Transition transition) { m_Current ? Apply(transition) : Init(transition); }

void StateMachine::Apply(Transition transition) {
  State<>* next = transition.Destination;
  const auto& allowed = m_Current->Transitions();
  if (!allowed.empty() && std::find(allowed.begin(), allowed.end(), next) == allowed.end()) {
    return next->InternalResetArgs();
  }
  m_Current->InternalCallExit();
  m_Current->InternalSetActivated(false);
  m_Previous = m_Current;
  m_Current = next;
  next->InternalSetActivated(true);
  next->InternalCallEnter();
  next->InternalResetArgs();
  AppliedTransitionCallback(m_Previous, m_Current);
}

void StateMachine::Shutdown() {
  if (!m_Current) return;
  m_Current->InternalCallExit();
  m_Current->InternalSetActivated(false);
  m_Current = m_Previous = nullptr;
}

}  // namespace Zanter
