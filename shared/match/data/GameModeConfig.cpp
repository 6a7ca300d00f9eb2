#include "shared/match/data/GameModeConfig.h"

#include "engine/type/Schema.h"

namespace Zanter {

void GameModeClassicParams::ScorePerTurn::Describe(Schema<ScorePerTurn>& schema) {
  schema.Fields<&ScorePerTurn::m_nbTurn, &ScorePerTurn::m_score>();
}

void GameModeClassicParams::Describe(Schema<GameModeClassicParams>& schema) {
  using T = GameModeClassicParams;
  schema.Fields<&T::m_gameDuration, &T::m_infiniteGameDuration, &T::m_maxOvertimeDuration, &T::m_scoreToWin,
                &T::m_winEndGameDuration, &T::m_scorePerTurnArray, &T::m_minMaxHumanPlayersPerTeam>();
}

void GameModeConfig::Describe(Schema<GameModeConfig>& schema) {
  using T = GameModeConfig;
  schema.Fields<&T::m_GameModeClassicParams, &T::m_GameModeMarketingParams, &T::m_GameModeAITrainingParams>();
}

}  // namespace Zanter
