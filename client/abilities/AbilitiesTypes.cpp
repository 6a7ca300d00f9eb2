/*
 * Registers the ability, projectile, contact and telegraph classes with the type table it is
 * handed. It names the module once and then adds the classes, which keep alphabetical order. Some
 * headers bring in several of them, so there are more classes here than includes.
 */
#include "client/ClientTypes.h"
#include "client/abilities/combat/AttackCollisionComponent.h"
#include "client/abilities/data/AbilityKindsData.h"
#include "client/abilities/data/AbilityPoolSettings.h"
#include "client/abilities/data/AttackAbilityData.h"
#include "client/abilities/data/ContactResolutionSettings.h"
#include "client/abilities/data/GameplayAttributeDefinitions.h"
#include "client/abilities/data/GlobalAbilitySettings.h"
#include "client/abilities/data/ProjectileData.h"
#include "client/abilities/data/ProjectilePoolSettings.h"
#include "client/abilities/phases/BasePhaseData.h"
#include "client/abilities/projectiles/ProjectileManager.h"
#include "client/abilities/system/AbilityLaunchTable.h"
#include "client/abilities/view/BaseProjectileAudioVisualComponent.h"
#include "client/abilities/view/StatusEffectHandler.h"
#include "client/abilities/view/Telegraph.h"
#include "engine/type/Types.h"

namespace Zanter {

// A class that content is to name needs its own entry here as well as its header above. Being the
// base of a listed class, or a member of one, adds nothing to this list.
void AddAbilitiesTypes(Engine::Types& types) {
  // Stands before the first Add, as in the other lists that share this table; keep new entries
  // below it.
  types.Module("Abilities");
  types.Add<AbilityLaunchTable>();
  types.Add<AbilityPoolSettings>();
  types.Add<AbilityStatePoolSettings>();
  types.Add<AoEZoneProjectileData>();
  types.Add<AttackAbilityData>();
  types.Add<AttackCollisionComponent>();
  types.Add<BaseAbilityData>();
  types.Add<BasePhaseData>();
  types.Add<BaseProjectileAudioVisualComponent>();
  types.Add<BaseProjectileData>();
  types.Add<BasicAbilityData>();
  types.Add<BoomerangProjectileData>();
  types.Add<ContactResolutionSettings>();
  types.Add<CosmeticProjectileData>();
  types.Add<DeathAbilityData>();
  types.Add<EmoteAbilityData>();
  types.Add<GameplayAttributeDefinitions>();
  types.Add<GameplayEffectData>();
  types.Add<GlobalAbilitySettings>();
  types.Add<HitReactionAbilityData>();
  types.Add<JumpAbilityData>();
  types.Add<PlaceableObjectProjectileData>();
  types.Add<ProjectileManager>();
  types.Add<ProjectilePoolSettings>();
  types.Add<RangedAttackAbilityData>();
  types.Add<ResourceAbilityData>();
  types.Add<SimpleAttackAbilityData>();
  types.Add<SimpleProjectileData>();
  types.Add<SingleContainerAbilityData>();
  types.Add<SprintAbilityData>();
  // Add takes any number of types, so these three share one call. Each is still given by name, and
  // the order of the alphabet carries on through them.
  types.Add<StatusEffectSettings, TelegraphComponent, TelegraphSettings>();
  types.Add<TeleportAbilityData>();
  types.Add<ToggleAbilityData>();
  types.Add<WeaponCollider>();
}

}  // namespace Zanter
