#include "shared/match/data/GameModeOptions.h"

#include "engine/type/Schema.h"
#include "shared/match/data/GameScoringOptions.h"

namespace Zanter {

void MultipleZoneBonusState::Describe(Schema<MultipleZoneBonusState>& schema) {
  using T = MultipleZoneBonusState;
  schema.Fields<&T::m_ActiveWhenCaptured, &T::m_ActiveWhenClearing, &T::m_ActiveWhenStealing,
                &T::m_ActiveWhenContested>();
}

void GameModeOptions::Describe(Schema<GameModeOptions>& schema) {
  using T = GameModeOptions;
  schema.Fields<&T::m_GameEndsOnTimer, &T::m_GameDuration, &T::m_WarmupDuration, &T::m_GameOverDuration,
                &T::m_GameWonOnScoreReached, &T::m_ScoreToWin, &T::m_FriendlyFireOn, &T::m_FriendlyFireDamageMultiplier,
                &T::m_PlayersPerTeam, &T::m_NumberOfTeams, &T::m_RespawnDelay, &T::m_GameModeStartAbilities>();
}

void GameScoringOptions::Describe(Schema<GameScoringOptions>& schema) {
  using T = GameScoringOptions;
  schema.Fields<&T::m_BasePointsOnKill, &T::m_FriendlyFirePointMultiplier, &T::m_BasePointsControlZone,
                &T::m_ControlZoneTriggersTickEffectState, &T::m_PointsOnCapture, &T::m_PointsOnLoss,
                &T::m_MultipleZoneBonusConsideredState, &T::m_BonusPerKillPerCaptureZoneToggle,
                &T::m_BonusPerKillPerControlledZone, &T::m_BonusPerZoneTickPerControlledZoneToggle,
                &T::m_BonusPerZoneTickPerControlledZone, &T::m_PersonalScorePerKill, &T::m_PersonalScorePerDeath,
                &T::m_PersonalScorePerCapture>();
}

}  // namespace Zanter
