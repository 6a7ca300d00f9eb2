#pragma once
#include "server/modes/Mode.h"

namespace Zanter::Server {

/// Entrance, warm-up, and a fight for control zones until a team has reached the score or the time is over.
class Domination final : public Mode {
public:
  explicit Domination(const Context& context)
      : Mode(context), m_phases(context.m_order, context.m_match.Arena().Options()) {}

private:
  GameModeState Phase() const override { return m_phases.State(); }
  void Tick(int32_t tick, double now) override;
  bool IsOver(double now) const override { return m_phases.IsOver(now); }

  GameModeToken& Token(double now) override;
  GameModeMatchInfoMessageData Options() const override;
  /// Returns the effects that start the current phase on clients, such as its timer.
  NotificationQueue::Notification LateJoinEffects() const override;
  std::unique_ptr<MatchEndMessageData> EndMessage(double now) const override;

  MatchPhases m_phases;
};

}  // namespace Zanter::Server
