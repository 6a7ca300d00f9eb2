/*
 * Ties a game mode's blueprint to its arena. On waking it enters itself in the register and waits
 * for the arena's event, which makes it register with that arena and remember it; on destruction
 * it takes both back.
 */
#include "client/match/modes/GameModeBlueprintBase.h"

#include "client/foundation/events/GameplayEvents.h"
#include "client/match/arena/Arena.h"
#include "client/match/data/GameModeOptions.h"
#include "client/match/data/GameScoringOptions.h"
#include "client/match/modes/GameModeBase.h"
#include "engine/type/Schema.h"

namespace Zanter {

void GameModeBlueprintBase::Describe(Schema<GameModeBlueprintBase>& schema) {
  using T = GameModeBlueprintBase;
  schema.Optional<&T::m_GameModePrefab, &T::m_GameModeHudPrefab, &T::m_GameModeOptions, &T::m_ScoringOptions>();
}

void GameModeBlueprintBase::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  EventsContainer::Gameplay::ArenaInitialized.Subscribe<&GameModeBlueprintBase::OnArenaInitialized>(this);
}

void GameModeBlueprintBase::OnDestroying() {
  EventsContainer::Gameplay::ArenaInitialized.Unsubscribe<&GameModeBlueprintBase::OnArenaInitialized>(this);
  // The arena is known only once its event has come, so a blueprint destroyed earlier has nothing
  // to unregister.
  if (m_arenaScript) m_arenaScript->UnregisterGameMode(this);
}

void GameModeBlueprintBase::OnArenaInitialized(Arena* arena) {
  m_arenaScript = arena;
  arena->RegisterGameMode(this);
}

}  // namespace Zanter
