#include "server/modes/Mode.h"

#include "server/modes/Domination.h"
#include "server/modes/GymModes.h"
#include "server/modes/Tutorial.h"
#include "shared/match/effects/GameModeEffectListNotification.h"

namespace Zanter::Server {

NotificationQueue::Notification IMatchClients::MakeEffects(int32_t listId) {
  auto effects = std::make_shared<GameModeEffectListNotification>();
  effects->m_EffectListID = listId;
  return effects;
}

std::unique_ptr<Mode> Mode::Make(const Context& context) {
  switch (context.m_order.m_Mode) {
    case GameModeType::Domination: return std::make_unique<Domination>(context);
    case GameModeType::Tutorial: return std::make_unique<Tutorial>(context);
    case GameModeType::ShootingRange: return std::make_unique<ShootingRange>(context);
    case GameModeType::Empty: return std::make_unique<FreeSkating<GameModeEmptyToken>>(context, ManagedScoreTypes());
    default: return std::make_unique<FreeSkating<GameModeClassicStateToken>>(context, InternalTotalScore);
  }
}

GameModeMatchInfoMessageData Mode::Options() const {
  const GameModeOptions& options = m_context.m_match.Arena().Options();
  GameModeMatchInfoMessageData message;
  message.m_GameDuration = options.m_GameDuration;
  message.m_WarmupDuration = options.m_WarmupDuration;
  message.m_GameEndsOnTimer = options.m_GameEndsOnTimer;
  message.m_GameWonOnScoreReached = options.m_GameWonOnScoreReached;
  message.m_ScoreToWin = options.m_ScoreToWin;
  message.m_IsFriendlyFireOn = options.m_FriendlyFireOn;
  message.m_FriendlyFireDamageMultiplier = options.m_FriendlyFireDamageMultiplier;
  message.m_NumberOfTeams = options.m_NumberOfTeams;
  return message;
}

std::unique_ptr<MatchEndMessageData> Mode::EndMessage(double now) const {
  auto message = std::make_unique<MatchEndMessageData>();
  message->m_WinningTeams.front() = 0;
  message->m_ElapsedTime = float(now - m_begun.value_or(now));
  return message;
}

void Mode::ListPlayers(GameModeToken& token, ManagedScoreTypes types) const {
  const Lineup& lineup = m_context.m_match.Pawns();
  token.Initialize(lineup.Teams(), types);
  for (const auto& pawn : lineup.Seated()) token.RegisterForScore(pawn->m_networkId, pawn->m_team);
}

}  // namespace Zanter::Server
