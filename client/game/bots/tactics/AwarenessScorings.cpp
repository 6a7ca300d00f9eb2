#include "client/game/bots/tactics/AwarenessScorings.h"

#include "base/events/GameplayEvents.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/root/GameManager.h"
#include "engine/type/Schema.h"

namespace Zanter {

using EnemyCountScoring = EnemyInsideTargetCountDifferenceTacticScoring;

void EnemyCountScoring::WhenLoaded() {
  ServerOnlyScoringTable::WhenLoaded();
  m_hub.Add<&EnemyCountScoring::OnGameManagerReady>(EventsContainer::Gameplay::GameManagerReady, this);
}

void EnemyCountScoring::OnGameManagerReady(GameManager* match) {
  if (!match->GameMode()) return;  // the arena doesn't offer the requested game mode
  const size_t teams = match->GameMode()->CurrentGameModeOptions().m_NumberOfTeams;
  m_PawnPerTeamInZone.resize(teams);
  m_EstimatedPawnPerTeam.resize(teams);
}

void GameStatusTacticScoring::Describe(Schema<GameStatusTacticScoring>& schema) {
  using T = GameStatusTacticScoring;
  schema.Fields<&T::m_GameStatuses, &T::m_Multiplier>();
}

void IsInsideControlZoneTacticScoring::Describe(Schema<IsInsideControlZoneTacticScoring>& schema) {
  using T = IsInsideControlZoneTacticScoring;
  schema.Fields<&T::m_MinLKPStatus, &T::m_QueryTarget>();
}

void DistanceToClosestKnownEnemyTacticScoring::Describe(Schema<DistanceToClosestKnownEnemyTacticScoring>& schema) {
  schema.Fields<&DistanceToClosestKnownEnemyTacticScoring::m_EnemyMinLKPStatus>();
}

void HealthRatioTacticScoring::Describe(Schema<HealthRatioTacticScoring>& schema) {
  schema.Fields<&HealthRatioTacticScoring::m_EntityToCheck>();
}

void ActivableStatusTacticScoring::Describe(Schema<ActivableStatusTacticScoring>& schema) {
  schema.Fields<&ActivableStatusTacticScoring::m_Mode>();
}

void EnemyInsideTargetCountDifferenceTacticScoring::Describe(
    Schema<EnemyInsideTargetCountDifferenceTacticScoring>& schema) {
  using T = EnemyInsideTargetCountDifferenceTacticScoring;
  schema.Fields<&T::m_MinLKPStatus, &T::m_MinorityTeamValue, &T::m_DominatingTeamValue, &T::m_PawnPerTeamInZone,
                &T::m_EstimatedPawnPerTeam>();
}

}  // namespace Zanter
