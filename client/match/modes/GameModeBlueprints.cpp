/*
 * Prepares two kinds of blueprint: domination falls back on its own options and scoring where none
 * were assigned, and classic switches on the nodes it refers to.
 */
#include "client/match/modes/GameModeBlueprints.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void GameModeBlueprintDomination::Describe(Schema<GameModeBlueprintDomination>& schema) {
  schema.Fields<&GameModeBlueprintDomination::m_GameModeType>();
}

void GameModeBlueprintDomination::EnableAndInitializeIngredients() {
  // Only what is missing gets replaced, so a second call changes nothing.
  if (!m_GameModeOptions) m_GameModeOptions = &m_usualOptions;
  if (!m_ScoringOptions) m_ScoringOptions = &m_usualScoring;
}

void GameModeBlueprintClassic::EnableAndInitializeIngredients() {
  // Each node is optional, and a missing one doesn't keep the others from being switched on.
  for (const Ref<Node>& ingredient : {m_lapManager, m_arenaEntrance, m_goalGameplay, m_goalVisual}) {
    if (ingredient) ingredient->SetActive(true);
  }
}

void GameModeBlueprintClassic::Describe(Schema<GameModeBlueprintClassic>& schema) {
  using T = GameModeBlueprintClassic;
  schema.Fields<&T::m_gameModeType>();
  schema.Optional<&T::m_lapManager, &T::m_arenaEntrance, &T::m_goalGameplay, &T::m_goalVisual>();
}

}  // namespace Zanter
