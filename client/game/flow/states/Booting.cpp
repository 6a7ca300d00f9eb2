#include "client/game/flow/states/States.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/startup/boot/DataManager.h"

namespace Zanter {

void ClientFlow::Booting::Enter(BootingContext bootingContext) {
  Logs::LogInfo(Logs::Cat::GS, "ClientFlow.Booting.Enter() [{0}]", bootingContext);
  Owner()->Network().Stop();  // the player may have been signed out just as a match began
  Owner()->Online().RunDeauthenticated();
  m_lastBootingContext = bootingContext;
  Owner()->m_LoginRequested = false;
  if (bootingContext == BootingContext::FirstBoot) Owner()->m_context.m_data.m_gameOptionsConfig.LoadAndApply();
}

Transition ClientFlow::Booting::Update() {
  if (!Owner()->Online().IsStable() || !std::exchange(Owner()->m_LoginRequested, false)) return Continue;
  return Owner()->m_states->m_StateLogin.TransitionTo();
}

}  // namespace Zanter
