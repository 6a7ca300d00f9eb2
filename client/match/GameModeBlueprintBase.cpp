#include "client/match/GameModeBlueprintBase.h"

#include "client/foundation/events/GameplayEvents.h"
#include "client/match/Arena.h"
#include "client/match/GameModeBase.h"
#include "client/match/GameModeOptions.h"
#include "client/match/GameScoringOptions.h"
#include "engine/type/Schema.h"

namespace Zanter {

void GameModeBlueprintBase::Describe(Schema<GameModeBlueprintBase>& schema) {
  using T = GameModeBlueprintBase;
  schema.Optional<&T::m_GameModeTemplate, &T::m_GameModeHudTemplate, &T::m_GameModeOptions, &T::m_ScoringOptions>();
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
