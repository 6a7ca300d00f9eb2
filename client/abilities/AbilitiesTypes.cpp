#include "client/ClientTypes.h"
#include "client/abilities/data/GameplayAttributeDefinitions.h"
#include "client/abilities/data/GlobalAbilitySettings.h"
#include "client/abilities/phases/BasePhaseData.h"
#include "client/abilities/view/BaseProjectileAudioVisualComponent.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddAbilitiesTypes(Engine::Types& types) {
  types.Module("Abilities");
  types.Add<BasePhaseData>();
  types.Add<BaseProjectileAudioVisualComponent>();
  types.Add<GameplayAttributeDefinitions>();
  types.Add<GlobalAbilitySettings>();
}

}  // namespace Zanter
