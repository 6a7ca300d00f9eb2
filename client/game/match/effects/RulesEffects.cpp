#include "client/game/match/effects/RulesEffects.h"

#include "client/game/match/modes/GameModeBase.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void GameModeMainTimerEffect::Describe(Schema<GameModeMainTimerEffect>& schema) {
  schema.Fields<&GameModeMainTimerEffect::m_Command>();
}

void SwitchGameModeOptionsEffect::Describe(Schema<SwitchGameModeOptionsEffect>& schema) {
  schema.Fields<&SwitchGameModeOptionsEffect::m_NewGameModeOptions>();
}

void SwitchGameModeScoringOptionsEffect::Describe(Schema<SwitchGameModeScoringOptionsEffect>& schema) {
  schema.Fields<&SwitchGameModeScoringOptionsEffect::m_NewScoringOptions>();
}

void ToggleGameModeScoringSystemEffect::Describe(Schema<ToggleGameModeScoringSystemEffect>& schema) {
  schema.Fields<&ToggleGameModeScoringSystemEffect::m_ToggleState>();
}

void GameModeMainTimerEffect::LaunchEffect(World& world) const {
  GameModeBase* mode = world.Get<GameModeBase>();
  if (mode) m_Command == Command::Activate ? mode->ActivateGameTimer() : mode->DeactivateGameTimer();
}

void GameModeStartWarmupCountdownEffect::LaunchEffect(World& world) const {
  if (GameModeBase* mode = world.Get<GameModeBase>()) mode->StartWarmupCountdown();
}

void SwitchGameModeOptionsEffect::LaunchEffect(World& world) const {
  if (GameModeBase* mode = world.Get<GameModeBase>()) mode->SetNewGameModeOptions(m_NewGameModeOptions);
}

void SwitchGameModeScoringOptionsEffect::LaunchEffect(World& world) const {
  if (GameModeBase* mode = world.Get<GameModeBase>()) mode->SetNewScoringOptions(m_NewScoringOptions);
}

void ToggleGameModeScoringSystemEffect::LaunchEffect(World& world) const {
  GameModeBase* mode = world.Get<GameModeBase>();
  if (mode) m_ToggleState == Command::Activate ? mode->ActivateScoringPhase() : mode->DeactivateScoringPhase();
}

}  // namespace Zanter
