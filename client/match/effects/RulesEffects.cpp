/*
 * Passes each effect on to the game mode that runs at the moment of launch. The mode is looked up
 * anew each time, so an effect never holds on to one that has ended.
 */
#include "client/match/effects/RulesEffects.h"

#include "client/match/GameModeBase.h"
#include "engine/type/Schema.h"

namespace Zanter {

void GameModeMainTimerEffect::Describe(Schema<GameModeMainTimerEffect>& schema) {
  schema.Fields<&GameModeMainTimerEffect::m_Command>();
}

void GameModeMainTimerEffect::LaunchEffect() const {
  const Ref<GameModeBase> mode = GameModeBase::Running();
  if (mode) m_Command == Command::Activate ? mode->ActivateGameTimer() : mode->DeactivateGameTimer();
}

void GameModeStartWarmupCountdownEffect::LaunchEffect() const {
  if (const Ref<GameModeBase> mode = GameModeBase::Running()) mode->StartWarmupCountdown();
}

}  // namespace Zanter
