#pragma once
#include "server/MatchOrder.h"
#include "shared/match/data/GameModeDominationStateToken.h"
#include "shared/match/data/GameModeOptions.h"

#include <array>
#include <optional>

namespace Zanter::Server {

using GameModeState = GameModeDominationStateToken::GameModeState;

/// Which phase a match is in. Each lasts long enough to be seen: a client applies only the newest snapshot of a frame,
/// and a phase that it skips fires no events.
class Phases {
public:
  Phases(const MatchOrder& order, const GameModeOptions& options);

  void Begin(double now) { m_since = now; }
  bool HasBegun() const { return m_since.has_value(); }
  /// Goes on to the next phase when its time has come. True if it did.
  bool Advance(double now);
  /// Before its time is over: somebody has won.
  void EndFight(double now) { m_durations[size_t(GameModeState::InFight)] = now - *m_since; }
  bool IsOver(double now) const { return m_state == GameModeState::GameOver && HasLasted(now); }

  GameModeState State() const { return m_state; }
  /// In seconds.
  double Duration(GameModeState state) const { return m_durations[size_t(state)]; }
  /// Warm-up and fight begin at 0, and the fight's time stands in the end.
  float Timer(double now) const;

private:
  bool HasLasted(double now) const { return m_since && now - *m_since >= Duration(m_state); }

  std::array<double, 6> m_durations;  // in seconds, by state
  GameModeState m_state = GameModeState::NotStarted;
  std::optional<double> m_since;
};

}  // namespace Zanter::Server
