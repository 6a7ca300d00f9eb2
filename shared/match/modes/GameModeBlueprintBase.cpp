#include "shared/match/modes/GameModeBlueprintBase.h"

#include "base/events/GameplayEvents.h"
#include "engine/behaviour/BehaviorTree.h"
#include "engine/type/Schema.h"
#include "shared/match/arena/Arena.h"
#include "shared/match/data/GameModeOptions.h"
#include "shared/match/data/GameScoringOptions.h"

namespace Zanter {

void GameModeBlueprintBase::Describe(Schema<GameModeBlueprintBase>& schema) {
  using T = GameModeBlueprintBase;
  schema.Optional<&T::m_GameModeOptions, &T::m_ScoringOptions, &T::m_Behavior>();
}

void GameModeBlueprintBase::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Listen<&GameModeBlueprintBase::OnArenaInitialized>(EventsContainer::Gameplay::ArenaInitialized);
}

void GameModeBlueprintBase::OnDestroying() {
  if (m_arenaScript) m_arenaScript->UnregisterGameMode(this);
}

void GameModeBlueprintBase::OnArenaInitialized(Arena* arena) {
  m_arenaScript = arena;
  arena->RegisterGameMode(this);
}

}  // namespace Zanter
