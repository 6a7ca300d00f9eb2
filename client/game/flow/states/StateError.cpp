#include "base/settings/Settings.h"
#include "client/game/flow/states/States.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "engine/world/World.h"

namespace Zanter {

void ClientFlow::StateError::Enter(ErrorInfo errorInfo) {
  m_error = std::move(errorInfo);
  m_ResetRequested = false;
  m_PostResetState.Invalidate();
  m_ErrorStateTimer = 0;
  if (m_error.Severity() != ErrorSeverity::Shutdown) m_error.Error().LogError(Logs::Cat::GS, "ClientFlow.Error.Enter");
}

Transition ClientFlow::StateError::Update() {
  if (m_error.Severity() == ErrorSeverity::Shutdown) return Continue;
  m_ErrorStateTimer += Owner()->GetWorld().GetTime().Delta();
  if (m_ErrorStateTimer >= float(Settings::Client::ClientFlowErrorStateTimeout.Value())) Reset();
  return m_PostResetState;
}

void ClientFlow::StateError::Reset() {
  if (std::exchange(m_ResetRequested, true)) return;
  Owner()->Network().Stop();
  const bool needsSignIn =
      m_error.Severity() == ErrorSeverity::Signout || m_error.Severity() == ErrorSeverity::Critical;
  if (needsSignIn) return Owner()->RequestReboot(BootingContext::LoggedOut);
  m_PostResetState = Owner()->m_states->m_Idle.TransitionTo();
}

}  // namespace Zanter
