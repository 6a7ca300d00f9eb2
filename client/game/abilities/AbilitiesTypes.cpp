/*
 * Registers the component classes of the abilities topic. The module is named first, then the
 * classes are added, with TelegraphSettings given alongside TelegraphComponent.
 */
#include "client/game/GameTypes.h"

#include "client/game/abilities/projectiles/ProjectileManager.h"
#include "client/game/abilities/view/BaseProjectileAudioVisualComponent.h"
#include "client/game/abilities/view/Telegraph.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGameAbilitiesTypes(Engine::Types& types) {
  types.Module("Abilities");
  types.Add<BaseProjectileAudioVisualComponent>();
  types.Add<ProjectileManager>();
  types.Add<TelegraphComponent, TelegraphSettings>();
}

}  // namespace Zanter
