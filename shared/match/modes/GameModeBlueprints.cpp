#include "shared/match/modes/GameModeBlueprints.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void GameModeBlueprintDomination::Describe(Schema<GameModeBlueprintDomination>& schema) {
  schema.Fields<&GameModeBlueprintDomination::m_GameModeType>();
}

void GameModeBlueprintDomination::EnableAndInitializeIngredients() {
  if (!m_GameModeOptions) m_GameModeOptions = &m_defaultOptions;
  if (!m_ScoringOptions) m_ScoringOptions = &m_defaultScoring;
}

void GameModeBlueprintClassic::Describe(Schema<GameModeBlueprintClassic>& schema) {
  schema.Fields<&GameModeBlueprintClassic::m_gameModeType>();
}

void GameModeBlueprintTraining::Describe(Schema<GameModeBlueprintTraining>& schema) {
  schema
      .Fields<&GameModeBlueprintTraining::m_trainingTargetList, &GameModeBlueprintTraining::m_trainingActionBlocker>();
}

}  // namespace Zanter
