#include "shared/match/effects/ServerEffects.h"

#include "base/logging/Logs.h"
#include "engine/type/Schema.h"

namespace Zanter {

void AbilityGameModeEffect::Describe(Schema<AbilityGameModeEffect>& schema) {
  schema.Fields<&AbilityGameModeEffect::m_PawnSelector, &AbilityGameModeEffect::m_Ability>();
}

void ControlBotGameModeEffect::Describe(Schema<ControlBotGameModeEffect>& schema) {
  using T = ControlBotGameModeEffect;
  schema.Fields<&T::m_SpawnPointID, &T::m_Type, &T::m_RestartOnComplete>();
  schema.Optional<&T::m_BehaviorTreeToPush>();
}

void GrantScoreForTeamGameModeEffect::Describe(Schema<GrantScoreForTeamGameModeEffect>& schema) {
  schema.Fields<&GrantScoreForTeamGameModeEffect::m_TeamId, &GrantScoreForTeamGameModeEffect::m_Score>();
}

void PauseGameModeEffect::Describe(Schema<PauseGameModeEffect>& schema) {
  schema.Fields<&PauseGameModeEffect::m_Type>();
}

void TeleportPawnGameModeEffect::Describe(Schema<TeleportPawnGameModeEffect>& schema) {
  schema.Fields<&TeleportPawnGameModeEffect::m_PawnSelector, &TeleportPawnGameModeEffect::m_WayPointIdentifier>();
}

void ToggleObjectiveWidgetGameModeEffect::Describe(Schema<ToggleObjectiveWidgetGameModeEffect>& schema) {
  using T = ToggleObjectiveWidgetGameModeEffect;
  schema.Fields<&T::m_IsVisible, &T::m_PawnSelector>();
}

void ScoringGameModeEffect::Describe(Schema<ScoringGameModeEffect>& schema) {
  schema.Fields<&ScoringGameModeEffect::m_ScoreChange>();
}

void SpawnBotGameModeEffect::Describe(Schema<SpawnBotGameModeEffect>& schema) {
  schema.Fields<&SpawnBotGameModeEffect::m_BotsToSpawn>();
}

void UnsupportedGameModeEffect::LaunchEffect(World&) const {
  Logs::LogWarning(Logs::Cat::GAMEPLAY, "{0} - Not Implemented yet...", ClassName(*this));
}

}  // namespace Zanter
