#include "base/settings/Settings.h"
#include "client/game/flow/states/States.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"

namespace Zanter {

ClientFlow::StartingMatch::StartingMatch() {
  m_InnerStateMachine.Register(m_waitNetworkFlow, {&m_startingNetworkFlow, &m_aborted});
  m_InnerStateMachine.Register(m_startingNetworkFlow, {&m_ready, &m_aborted});
  m_InnerStateMachine.Register(m_ready, {});
  m_InnerStateMachine.Register(m_aborted, {});
}

void ClientFlow::StartingMatch::Enter(bool isRematch) {
  Logs::LogInfo(Logs::Cat::GS, "ClientFlow.StartingMatch.Enter()");
  m_isArenaLoading = false;
  EnableArenaLoadingTimeoutCountdown(false);
  m_InnerStateMachine.Init(m_waitNetworkFlow.TransitionTo(isRematch));
}

Transition ClientFlow::StartingMatch::Update() {
  States& states = *Owner()->m_states;
  if (m_InnerStateMachine.IsIn(m_aborted)) return states.m_Idle.TransitionTo();
  if (m_InnerStateMachine.IsIn(m_ready)) {
    if (auto* analytics = AnalyticsReporter::Current()) {
      const double now = Owner()->Now();
      analytics->SendPlayerWorldLoad(Owner()->m_context.m_data.m_lastServerArenaStartConfig,
                                     int32_t(now - m_arenaLoadingStartTime.value_or(now)));
    }
    return states.m_Match.TransitionTo();
  }
  if (HasTimedOut()) {
    RequestLeave();  // otherwise, the match could begin behind the error message
    return states.m_Error.TransitionTo(
        {ZanterResult::Code::ClientFlow_ArenaLoadingTimeoutExpired, ErrorSeverity::Normal});
  }
  if (!m_isArenaLoading && Network().IsLoadingArenaScene()) {
    m_isArenaLoading = true;
    EnableArenaLoadingTimeoutCountdown(true);
  }
  m_InnerStateMachine.Update();
  return Continue;
}

/// Ends the inner steps directly, because they wouldn't notice the end of a connection that hasn't begun yet.
void ClientFlow::StartingMatch::RequestLeave() {
  if (!m_InnerStateMachine.IsIn(m_aborted)) m_InnerStateMachine.ExplicitTransition(m_aborted.TransitionTo());
  Network().Stop();
}

void ClientFlow::StartingMatch::EnableArenaLoadingTimeoutCountdown(bool enable) {
  m_arenaLoadingStartTime = enable ? std::optional(Owner()->Now()) : std::nullopt;
}

bool ClientFlow::StartingMatch::HasTimedOut() const {
  return m_arenaLoadingStartTime &&
         Owner()->Now() - *m_arenaLoadingStartTime >= Settings::Client::ArenaLoadingTimeout.Value();
}

// Steps

void ClientFlow::StartingMatch::WaitNetworkFlow::Enter(bool isRematch) {
  Logs::LogInfo(Logs::Cat::GS, "ClientFlow.StartingMatch.WaitForNetworkFlow.Enter()");
  m_isRematch = isRematch;
}

Transition ClientFlow::StartingMatch::WaitNetworkFlow::Update() {
  return Owner()->Network().IsStopped() ? Owner()->m_startingNetworkFlow.TransitionTo(m_isRematch) : Continue;
}

void ClientFlow::StartingMatch::StartingNetworkFlow::Enter(bool isRematch) {
  Logs::LogInfo(Logs::Cat::GS, "ClientFlow.StartingMatch.StartingNetworkFlow.Enter()");
  m_hasBegun = false;
  Owner()->Network().Start(isRematch);
  Owner()->EnableArenaLoadingTimeoutCountdown(true);
}

Transition ClientFlow::StartingMatch::StartingNetworkFlow::Update() {
  const ZanterNetworkManager& network = Owner()->Network();
  // The connection may have stopped between two updates.
  const bool hasStopped = std::exchange(m_hasBegun, m_hasBegun || !network.IsStopped()) && network.IsStopped();
  if (network.IsStopping() || hasStopped) return Owner()->m_aborted.TransitionTo();
  return network.IsReady() ? Owner()->m_ready.TransitionTo() : Continue;
}

void ClientFlow::StartingMatch::Ready::Enter() {
  Logs::LogInfo(Logs::Cat::GS, "ClientFlow.StartingMatch.Ready.Enter()");
}
void ClientFlow::StartingMatch::Aborted::Enter() {
  Logs::LogInfo(Logs::Cat::GS, "ClientFlow.StartingMatch.Aborted.Enter()");
}

}  // namespace Zanter
