#include "client/game/flow/states/States.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"

namespace Zanter {

void ClientFlow::EndingMatch::Enter() {
  Logs::LogInfo(Logs::Cat::GS, "ClientFlow.EndingMatch.Enter()");
  RequestLeave();  // leave immediately, because there is nothing to wait for
}

Transition ClientFlow::EndingMatch::Update() {
  return m_LeaveRequested ? Owner()->m_states->m_PostMatch.TransitionTo() : Continue;
}

void ClientFlow::EndingMatch::Exit() { Owner()->Network().Stop(); }

}  // namespace Zanter
