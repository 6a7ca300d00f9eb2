#include "client/game/match/effects/ServerEffects.h"

#include "base/logging/Logs.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/online/profile/PlayerSlot.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"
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

void ToggleGameModeScoringSystemEffect::LaunchEffect() const {
  const Ref<GameModeBase> mode = GameModeBase::Running();
  if (mode) m_ToggleState == Command::Activate ? mode->ActivateScoringPhase() : mode->DeactivateScoringPhase();
}

void ToggleGameModeScoringSystemEffect::Describe(Schema<ToggleGameModeScoringSystemEffect>& schema) {
  schema.Fields<&ToggleGameModeScoringSystemEffect::m_ToggleState>();
}

void ToggleObjectiveWidgetGameModeEffect::Describe(Schema<ToggleObjectiveWidgetGameModeEffect>& schema) {
  using T = ToggleObjectiveWidgetGameModeEffect;
  schema.Fields<&T::m_IsVisible, &T::m_PawnSelector>();
}

void AnalyticsReportGameModeEffect::LaunchEffect() const {
  if (auto* analytics = AnalyticsReporter::Current()) {
    analytics->SendPlayerProgressionOnboarding(PlayerOnboardingSteps::GameplayTutorial, m_StepOrderValue,
                                               m_StepDebugText);
  }
}

void AnalyticsReportGameModeEffect::Describe(Schema<AnalyticsReportGameModeEffect>& schema) {
  using T = AnalyticsReportGameModeEffect;
  schema.Fields<&T::m_StepOrderValue, &T::m_StepDebugText>();
}

void ScoringGameModeEffect::Describe(Schema<ScoringGameModeEffect>& schema) {
  schema.Fields<&ScoringGameModeEffect::m_ScoreChange>();
}

void SpawnBotGameModeEffect::Describe(Schema<SpawnBotGameModeEffect>& schema) {
  schema.Fields<&SpawnBotGameModeEffect::m_BotsToSpawn>();
}

void UnsupportedGameModeEffect::LaunchEffect() const {
  Logs::LogWarning(Logs::Cat::GAMEPLAY, "{0} - Not Implemented yet...", ClassName(*this));
}

}  // namespace Zanter
