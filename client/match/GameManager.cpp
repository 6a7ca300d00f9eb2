#include "client/match/GameManager.h"

#include "client/foundation/events/GameplayEvents.h"

namespace Zanter {

void GameManager::DestroyGameManager() { EventsContainer::Gameplay::FireGameManagerDestroyed(this); }

}  // namespace Zanter
