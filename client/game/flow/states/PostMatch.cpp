#include "client/game/flow/states/States.h"

namespace Zanter {

void ClientFlow::PostMatch::Enter() {
  Logs::LogInfo(Logs::Cat::GS, "ClientFlow.PostMatch.Enter()");
  m_LeaveRequested = false;
}

Transition ClientFlow::PostMatch::Update() {
  return m_LeaveRequested ? Owner()->m_states->m_Idle.TransitionTo() : Continue;
}

}  // namespace Zanter
