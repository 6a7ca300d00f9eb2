#include "client/game/match/modes/GameModeBlueprintBase.h"

#include "base/events/GameplayEvents.h"
#include "client/game/match/arena/Arena.h"
#include "client/game/match/modes/GameModeBase.h"
#include "engine/type/Schema.h"
#include "shared/match/data/GameModeOptions.h"
#include "shared/match/data/GameScoringOptions.h"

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
  if (m_arenaScript) m_arenaScript->UnregisterGameMode(this);
}

void GameModeBlueprintBase::OnArenaInitialized(Arena* arena) {
  m_arenaScript = arena;
  arena->RegisterGameMode(this);
}

}  // namespace Zanter
