#include "server/modes/Domination.h"

namespace Zanter::Server {

void Domination::Tick(int32_t, double now) {
  if (!m_phases.HasBegun()) m_phases.Begin(now);
  if (m_phases.State() == GameModeState::InFight && m_context.m_match.HasWinner()) m_phases.EndFight(now);
  if (!m_phases.Advance(now)) return;
  if (const auto effects = LateJoinEffects()) m_context.m_clients.Announce(effects);
}

GameModeToken& Domination::Token(double now) {
  GameModeDominationStateToken& token = m_context.m_match.Scores().m_token;
  token.m_GameModeState = m_phases.State();
  token.m_Timer = m_phases.Timer(now);
  return token;
}

GameModeMatchInfoMessageData Domination::Options() const {
  GameModeMatchInfoMessageData message = Mode::Options();
  if (message.m_GameEndsOnTimer) message.m_GameDuration = float(m_phases.Duration(GameModeState::InFight));
  message.m_WarmupDuration = float(m_phases.Duration(GameModeState::Warmup));
  return message;
}

NotificationQueue::Notification Domination::LateJoinEffects() const {
  const int32_t list = Phase() == GameModeState::Warmup    ? m_context.m_tables.EffectList("startwarmupcountdown")
                       : Phase() == GameModeState::InFight ? m_context.m_tables.EffectList("startmaintimer")
                                                           : -1;
  return list < 0 ? nullptr : IMatchClients::MakeEffects(list);
}

std::unique_ptr<MatchEndMessageData> Domination::EndMessage(double now) const {
  return std::make_unique<MatchEndDominationMessageData>(m_context.m_match.Scores().Result(m_phases.Timer(now)));
}

}  // namespace Zanter::Server
