#pragma once
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"

namespace Zanter {

/// A match is in progress.
class ClientFlow::Match : public State<ClientFlow> {
public:
  void RequestLeave(MatchEndReason reason);
  void OnNetworkError() { m_EndReason = MatchEndReason::Disconnected; }
  /// Must be called before the session ends. Otherwise, the end of the match couldn't be reported to the analytics.
  void OnSigningOut(BootingContext reason);
  /// The reason why this match or the last one ended. `None` while it isn't known.
  MatchEndReason EndReason() const { return m_EndReason; }

private:
  void Enter() override;
  Transition Update() override;
  void Exit() override;
  bool IsAfk() const;
  void ReportEnd();
  void ScheduleHeartbeat();

  MatchEndReason m_EndReason = MatchEndReason::None;
  bool m_openedContext = false;                  // the analytics know of the start, but not of the end
  AnalyticsReporter::LocalPlayer m_localPlayer;  // as reported to the analytics
  double m_NextHeartbeatGameplayTime = 0;        // seconds of real time
};

}  // namespace Zanter
