#pragma once
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"

namespace Zanter {

/// The match runs.
class ClientFlow::Match : public State<ClientFlow> {
public:
  void RequestLeave(MatchEndReason reason);
  void OnNetworkError() { m_EndReason = MatchEndReason::Disconnected; }
  /// Of this match or the last one; None while it isn't known.
  MatchEndReason EndReason() const { return m_EndReason; }

private:
  void Enter() override;
  Transition Update() override;
  void Exit() override;
  bool IsAfk() const;
  void ScheduleHeartbeat();

  MatchEndReason m_EndReason = MatchEndReason::None;
  bool m_openedContext = false;            // the analytics were told of its start
  AnalyticsReporter::OwnPlace m_ownPlace;  // as told to them
  double m_NextHeartbeatGameplayTime = 0;  // real time
};

}  // namespace Zanter
