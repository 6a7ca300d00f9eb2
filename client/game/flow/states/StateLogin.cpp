#include "client/game/flow/client/BugReportUpload.h"
#include "client/game/flow/states/States.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/online/core/OnlineManager.h"

namespace Zanter {

void ClientFlow::StateLogin::Enter() {
  Logs::LogInfo(Logs::Cat::GS, "ClientFlow.StateLogin.Enter()");
  Owner()->Online().RunAuthenticated();
}

Transition ClientFlow::StateLogin::Update() {
  using enum ZanterNetworkManager::ConnectivityStatus;
  OnlineManager& online = Owner()->Online();
  if (!online.IsStable() || Owner()->Network().GetConnectivityStatus() != Connectable) return Continue;
  States& states = *Owner()->m_states;
  if (online.IsRunningAuthenticated(false)) {
    UploadBugReports();
    return states.m_Idle.TransitionTo();
  }
  return states.m_Error.TransitionTo({*online.GetAuthenticationResult(true), ErrorSeverity::Signout});
}

}  // namespace Zanter
