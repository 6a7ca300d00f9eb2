#include "base/settings/Settings.h"
#include "base/utils/Utils.h"
#include "client/game/flow/states/States.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"
#include "client/game/telemetry/metrics/PerformanceMetrics.h"

namespace Zanter {

void ClientFlow::Match::Enter() {
  Logs::LogInfo(Logs::Cat::GS, "ClientFlow.Match.Enter()");
  m_EndReason = MatchEndReason::None;
  const ClientFlowContext& client = Owner()->m_context;
  client.m_input->ResetAfkCounter();
  auto* analytics = AnalyticsReporter::Current();
  if (analytics) m_localPlayer = analytics->FindLocalPlayer();
  m_openedContext =
      analytics && analytics->SendStartPlayerMatch(client.m_data.m_lastServerArenaStartConfig, m_localPlayer);
  client.m_metrics.Reset();
  ScheduleHeartbeat();
  if (auto* match = Owner()->GetWorld().Get<GameManager>()) match->m_isPlayerInMatch = true;
}

void ClientFlow::Match::Exit() {
  if (auto* match = Owner()->GetWorld().Get<GameManager>()) match->m_isPlayerInMatch = false;
  ReportEnd();
}

void ClientFlow::Match::OnSigningOut(BootingContext reason) {
  if (m_EndReason == MatchEndReason::None) {
    m_EndReason = reason == BootingContext::Afk           ? MatchEndReason::Afk
                  : reason == BootingContext::Maintenance ? MatchEndReason::Maintenance
                                                          : MatchEndReason::LoggedOut;
  }
  ReportEnd();
}

void ClientFlow::Match::ReportEnd() {
  auto* analytics = AnalyticsReporter::Current();
  if (!analytics || !std::exchange(m_openedContext, false)) return;
  const ArenaStartConfig& config = Owner()->m_context.m_data.m_lastServerArenaStartConfig;
  analytics->SendStopPlayerMatch(config, m_localPlayer, m_EndReason);
  analytics->SendMatchTech(config, m_EndReason);
}

void ClientFlow::Match::ScheduleHeartbeat() {
  m_NextHeartbeatGameplayTime = Owner()->Now() + double(Settings::AnalyticsHeartbeat::GameplaySeconds.Value());
}

Transition ClientFlow::Match::Update() {
  if (Owner()->Now() >= m_NextHeartbeatGameplayTime) {
    if (auto* analytics = AnalyticsReporter::Current()) analytics->SendHeartbeatGameplay();
    ScheduleHeartbeat();
  }
  if (!Owner()->IsSigningOut() && IsAfk()) {
    Owner()->RequestReboot(BootingContext::Afk);
    return Continue;
  }
  const ZanterNetworkManager& network = Owner()->Network();
  if (network.HasReachEndOfMatch()) {
    m_EndReason = MatchEndReason::Completed;
    return Owner()->m_states->m_EndingMatch.TransitionTo();
  }
  if (network.IsReady()) return Continue;
  if (m_EndReason == MatchEndReason::None) m_EndReason = MatchEndReason::Disconnected;
  return Owner()->m_states->m_Idle.TransitionTo();
}

void ClientFlow::Match::RequestLeave(MatchEndReason reason) {
  m_EndReason = reason;
  Owner()->Network().Stop();
}

/// In development builds, players are only considered inactive if a launch option says so.
bool ClientFlow::Match::IsAfk() const {
  if (!Utils::IsInRetail && !Owner()->Options().m_EnableAfk) return false;
  const float inactiveSeconds = Owner()->m_context.m_input->m_afkInactivityTimeCounter;
  return double(inactiveSeconds) >= Settings::Afk::MatchMaxInactiveSeconds.Value();
}

}  // namespace Zanter
