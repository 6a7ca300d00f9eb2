#include "client/game/match/effects/RulesEffects.h"

#include "client/game/match/modes/GameModeBase.h"
#include "engine/type/Schema.h"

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

void GameModeMainTimerEffect::LaunchEffect() const {
  const Ref<GameModeBase> mode = GameModeBase::Running();
  if (mode) m_Command == Command::Activate ? mode->ActivateGameTimer() : mode->DeactivateGameTimer();
}

void GameModeStartWarmupCountdownEffect::LaunchEffect() const {
  if (const Ref<GameModeBase> mode = GameModeBase::Running()) mode->StartWarmupCountdown();
}

void SwitchGameModeOptionsEffect::LaunchEffect() const {
  if (const Ref<GameModeBase> mode = GameModeBase::Running()) mode->SetNewGameModeOptions(m_NewGameModeOptions);
}

void SwitchGameModeScoringOptionsEffect::LaunchEffect() const {
  if (const Ref<GameModeBase> mode = GameModeBase::Running()) mode->SetNewScoringOptions(m_NewScoringOptions);
}

}  // namespace Zanter
