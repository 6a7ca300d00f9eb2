#include "server/MatchPhases.h"

#include <limits>

namespace Zanter::Server {

using enum GameModeDominationStateToken::GameModeState;

MatchPhases::MatchPhases(const MatchOrder& order, const GameModeOptions& options)
    : m_durations{0.5,
                  1,
                  0.5,
                  double(options.m_WarmupDuration),
                  double(options.m_GameDuration),
                  double(options.m_GameOverDuration)} {
  if (!options.m_GameEndsOnTimer) m_durations[size_t(InFight)] = std::numeric_limits<double>::infinity();
  if (order.m_Pace == Pace::Test) m_durations = {0.3, 0.3, 0.3, 2, 10, 1};
  if (order.m_Pace == Pace::Rush) m_durations = {0.1, 0.1, 0.1, 0.2, 0.3, 0.2};
  if (order.m_GameDuration > 0) m_durations[size_t(InFight)] = order.m_GameDuration;
}

bool MatchPhases::Advance(double now) {
  if (m_state == GameOver || !HasLasted(now)) return false;
  *m_since += Duration(m_state);
  m_state = GameModeState(int(m_state) + 1);
  return true;
}

float MatchPhases::Timer(double now) const {
  if (m_state == GameOver) return float(Duration(InFight));
  return m_state == Warmup || m_state == InFight ? float(now - *m_since) : 0;
}

}  // namespace Zanter::Server
