#include "client/root/devtools/scene/Cheats.h"

#include "engine/type/Schema.h"

namespace Zanter {

void Cheats::Describe(Schema<Cheats>& schema) {
  using T = Cheats;
  schema
      .Fields<&T::m_RemovePredefinedHealthEffectData, &T::m_SetHealthEffectData, &T::m_SpeedModifier,
              &T::m_EnableGhostMode, &T::m_EnableBotMode, &T::m_EnableGodModePlayer, &T::m_EnableGodModeBot,
              &T::m_EnableInfiniteRessources, &T::m_EnableInfiniteGame>()
      .Optional<&T::m_SuicideAbilityData, &T::m_GhostModeAbilityData>();
}

void CheatManager::Describe(Schema<CheatManager>& schema) { schema.Fields<&CheatManager::m_DefaultCheats>(); }

}  // namespace Zanter
