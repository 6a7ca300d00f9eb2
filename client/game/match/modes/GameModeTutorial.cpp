/*
 * Hands the workshop data of the state token to the workshop handler once the base is initialized.
 */
#include "client/game/match/modes/GameModeTutorial.h"

#include "engine/content/Content.h"
#include "engine/world/World.h"

namespace Zanter {

void GameModeTutorial::DoInitialize() {
  TemplatedGameModeBase::DoInitialize();
  m_WorkshopHandler.Initialize(m_StateToken.m_TutorialWorkshopData, *GetWorld().Get<Content>());
}

}  // namespace Zanter
