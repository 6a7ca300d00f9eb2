#include "shared/match/effects/GameModeEffectList.h"

#include "engine/type/Schema.h"

namespace Zanter {

void GameModeEffectList::Describe(Schema<GameModeEffectList>& schema) {
  schema.Optional<&GameModeEffectList::m_GameModeEffects>();
}

void GameModeEffectList::LaunchEffects(World& world) const {
  for (const Ref<BaseGameModeEffect>& effect : m_GameModeEffects) {
    if (effect) effect->LaunchEffect(world);
  }
}

void GameModeEffectList::DeleteEffect(size_t index) {
  if (index < m_GameModeEffects.size()) m_GameModeEffects.erase(m_GameModeEffects.begin() + ptrdiff_t(index));
}

}  // namespace Zanter
