#include "client/ClientTypes.h"
#include "client/abilities/combat/AttackCollisionComponent.h"
#include "client/abilities/data/ContactResolutionSettings.h"
#include "client/abilities/data/GameplayAttributeDefinitions.h"
#include "client/abilities/data/GlobalAbilitySettings.h"
#include "client/abilities/data/ProjectileData.h"
#include "client/abilities/data/ProjectilePoolSettings.h"
#include "client/abilities/phases/BasePhaseData.h"
#include "client/abilities/projectiles/ProjectileManager.h"
#include "client/abilities/view/BaseProjectileAudioVisualComponent.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddAbilitiesTypes(Engine::Types& types) {
  types.Module("Abilities");
  types.Add<AoEZoneProjectileData>();
  types.Add<AttackCollisionComponent>();
  types.Add<BasePhaseData>();
  types.Add<BaseProjectileData>();
  types.Add<BoomerangProjectileData>();
  types.Add<ContactResolutionSettings>();
  types.Add<CosmeticProjectileData>();
  types.Add<PlaceableObjectProjectileData>();
  types.Add<ProjectileManager>();
  types.Add<ProjectilePoolSettings>();
  types.Add<SimpleProjectileData>();
  types.Add<WeaponCollider>();
  types.Add<BaseProjectileAudioVisualComponent>();
  types.Add<GameplayAttributeDefinitions>();
  types.Add<GlobalAbilitySettings>();
}

}  // namespace Zanter
