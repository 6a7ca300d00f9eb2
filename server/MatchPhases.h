#pragma once
#include "server/MatchOrder.h"
#include "shared/match/data/GameModeDominationStateToken.h"
#include "shared/match/data/GameModeOptions.h"

#include <array>
#include <optional>

namespace Zanter::Server {

using GameModeState = GameModeDominationStateToken::GameModeState;

/// The current phase of a match. Each phase lasts long enough for clients to see it: in each frame they apply only the
/// newest snapshot, and a phase that they skip triggers no events.
class MatchPhases {
public:
  MatchPhases(const MatchOrder& order, const GameModeOptions& options);

  void Begin(double now) { m_since = now; }
  bool HasBegun() const { return m_since.has_value(); }
  /// Changes to the next phase when it is due. Returns true in that case.
  bool Advance(double now);
  /// Ends the fight before its time is over, because a team has won.
  void EndFight(double now) { m_durations[size_t(GameModeState::InFight)] = now - *m_since; }
  bool IsOver(double now) const { return m_state == GameModeState::GameOver && HasLasted(now); }

  GameModeState State() const { return m_state; }
  /// Returns the duration of a phase in seconds.
  double Duration(GameModeState state) const { return m_durations[size_t(state)]; }
  /// Elapsed time of the warm-up or the fight in seconds. After the fight, its full duration.
  float Timer(double now) const;

private:
  bool HasLasted(double now) const { return m_since && now - *m_since >= Duration(m_state); }

  std::array<double, 6> m_durations;  // seconds; the index is the state
  GameModeState m_state = GameModeState::NotStarted;
  std::optional<double> m_since;
};

}  // namespace Zanter::Server
