/*
 * Finds the client view that belongs to a mode's blueprint and switches on the scene objects for
 * matches with a ball. Unset references are skipped, so an arena needs to provide only some of
 * these objects.
 */
#include "client/game/match/modes/GameModeView.h"

#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/props/CourseProps.h"
#include "client/game/match/props/GoalProps.h"
#include "client/game/match/show/ArenaEntrance.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"
#include "shared/match/modes/GameModeBlueprintBase.h"

namespace Zanter {

void GameModeView::Describe(Schema<GameModeView>& schema) {
  schema.Optional<&GameModeView::m_GameModePrefab, &GameModeView::m_GameModeHudPrefab>();
}

Ref<GameModeView> GameModeView::Of(const Ref<GameModeBlueprintBase>& blueprint) {
  return blueprint ? blueprint->GetNode().Find<GameModeView>() : nullptr;
}

void ClassicModeView::Describe(Schema<ClassicModeView>& schema) {
  using T = ClassicModeView;
  schema.Optional<&T::m_lapManager, &T::m_arenaEntrance, &T::m_goalGameplay, &T::m_goalVisual>();
}

void ClassicModeView::EnableAndInitializeIngredients() {
  // Returns whether the ingredient exists, so the callers below can initialize it only when it is
  // set, and after its node has become active.
  const auto activate = [](const auto& ingredient) {
    if (ingredient) ingredient->GetNode().SetActive(true);
    return bool(ingredient);
  };
  activate(m_lapManager);
  if (activate(m_arenaEntrance)) m_arenaEntrance->Initialize();
  activate(m_goalGameplay);
  if (activate(m_goalVisual)) m_goalVisual->Initialize();
}

int32_t ClassicModeView::GetZoneIdFromPosition(Vec3 position) const {
  // Without a lap manager the answer is 0, the same as for a mode without a course.
  return m_lapManager ? m_lapManager->GetZoneIdFromPosition(position) : 0;
}

}  // namespace Zanter
