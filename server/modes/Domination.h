#pragma once
#include "server/modes/Mode.h"

namespace Zanter::Server {

/// Entrance, warm-up, and a fight for control zones until a team has reached the score or the time is over.
class Domination final : public Mode {
public:
  explicit Domination(const Match& match) : Mode(match), m_phases(match.m_order, match.m_contest.Arena().Options()) {}

private:
  GameModeState Phase() const override { return m_phases.State(); }
  void Tick(int32_t tick, double now) override;
  bool IsOver(double now) const override { return m_phases.IsOver(now); }

  GameModeToken& Token(double now) override;
  GameModeMatchInfoMessageData Options() const override;
  /// Returns the effects that start the current phase on clients, such as its timer.
  NotificationQueue::Notification CatchUp() const override;
  std::unique_ptr<MatchEndMessageData> EndMessage(double now) const override;

  Phases m_phases;
};

}  // namespace Zanter::Server
