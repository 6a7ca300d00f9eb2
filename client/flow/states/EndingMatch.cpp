/*
 * Moves on to the post-match state at its first update, and stops the network on leaving, not on
 * entering.
 */
#include "client/flow/states/States.h"
#include "client/netcode/connection/ZanterNetworkManager.h"

namespace Zanter {

void ClientFlow::EndingMatch::Enter() { Logs::LogInfo(Logs::Cat::GS, "ClientFlow.EndingMatch.Enter()"); }
Transition ClientFlow::EndingMatch::Update() { return Owner()->m_states->m_PostMatch.TransitionTo(); }
void ClientFlow::EndingMatch::Exit() { Network().Stop(); }

}  // namespace Zanter
