#include "client/game/match/modes/GameModeBlueprints.h"

#include "client/game/match/props/CourseProps.h"
#include "client/game/match/props/GoalProps.h"
#include "client/game/match/show/ArenaEntrance.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void GameModeBlueprintDomination::Describe(Schema<GameModeBlueprintDomination>& schema) {
  schema.Fields<&GameModeBlueprintDomination::m_GameModeType>();
}

void GameModeBlueprintDomination::EnableAndInitializeIngredients() {
  if (!m_GameModeOptions) m_GameModeOptions = &m_usualOptions;
  if (!m_ScoringOptions) m_ScoringOptions = &m_usualScoring;
}

void GameModeBlueprintClassic::EnableAndInitializeIngredients() {
  const auto wake = [](const auto& ingredient) {
    if (ingredient) ingredient->GetNode().SetActive(true);
    return bool(ingredient);
  };
  wake(m_lapManager);
  if (wake(m_arenaEntrance)) m_arenaEntrance->Initialize();
  wake(m_goalGameplay);
  if (wake(m_goalVisual)) m_goalVisual->Initialize();
}

int32_t GameModeBlueprintClassic::GetZoneIdFromPosition(Vec3 position) const {
  return m_lapManager ? m_lapManager->GetZoneIdFromPosition(position) : 0;
}

void GameModeBlueprintClassic::Describe(Schema<GameModeBlueprintClassic>& schema) {
  using T = GameModeBlueprintClassic;
  schema.Fields<&T::m_gameModeType>();
  schema.Optional<&T::m_lapManager, &T::m_arenaEntrance, &T::m_goalGameplay, &T::m_goalVisual>();
}

void GameModeBlueprintTraining::Describe(Schema<GameModeBlueprintTraining>& schema) {
  schema
      .Fields<&GameModeBlueprintTraining::m_trainingTargetList, &GameModeBlueprintTraining::m_trainingActionBlocker>();
}

}  // namespace Zanter
