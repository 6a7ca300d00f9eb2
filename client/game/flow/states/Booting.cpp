#include "client/game/flow/states/States.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"

namespace Zanter {

void ClientFlow::Booting::Enter(BootingContext bootingContext) {
  Logs::LogInfo(Logs::Cat::GS, "ClientFlow.Booting.Enter() [{0}]", bootingContext);
  Network().Stop();  // a match that had just begun when the player was signed out
  Online().RunDeauthenticated();
  m_lastBootingContext = bootingContext;
  Owner()->m_LoginRequested = false;
  if (bootingContext == BootingContext::FirstBoot) Main::Instance->DataManager().m_gameOptionsConfig.LoadAndApply();
}

Transition ClientFlow::Booting::Update() {
  if (!Online().IsStable() || !std::exchange(Owner()->m_LoginRequested, false)) return Continue;
  return Owner()->m_states->m_StateLogin.TransitionTo();
}

}  // namespace Zanter
