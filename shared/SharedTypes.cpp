#include "shared/SharedTypes.h"

#include "base/BaseTypes.h"
#include "engine/type/Types.h"
#include "shared/abilities/combat/AttackCollisionComponent.h"
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/data/AbilityPoolSettings.h"
#include "shared/abilities/data/AttackAbilityData.h"
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/abilities/data/ContactResolutionSettings.h"
#include "shared/abilities/data/GameplayAttributeDefinitions.h"
#include "shared/abilities/data/GlobalAbilitySettings.h"
#include "shared/abilities/data/ProjectileData.h"
#include "shared/abilities/data/ProjectilePoolSettings.h"
#include "shared/abilities/effects/GameplayEffectData.h"
#include "shared/abilities/phases/BasePhaseData.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/assets/ArenaDescriptor.h"
#include "shared/assets/AvailableScenesData.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/assets/VersionWatermarked.h"
#include "shared/bots/data/AISettings.h"
#include "shared/bots/data/BehaviorData.h"
#include "shared/bots/data/BotAttributes.h"
#include "shared/bots/data/BotDescriptor.h"
#include "shared/bots/data/NameGenerator.h"
#include "shared/bots/navigation/NavigationEstimationAnchor.h"
#include "shared/bots/patrol/AIPatrolMapData.h"
#include "shared/customization/CharacterPhysicalAspectData.h"
#include "shared/customization/CustomizableItem.h"
#include "shared/customization/OnlineCustomizationSettings.h"
#include "shared/customization/Package.h"
#include "shared/customization/Part.h"
#include "shared/customization/Preset.h"
#include "shared/customization/TeamCustomizationSettings.h"
#include "shared/customization/ToneCombination.h"
#include "shared/input/BillboardTargetingSettings.h"
#include "shared/input/BrainSettings.h"
#include "shared/input/InputSettings.h"
#include "shared/input/LocalAwarenessSettings.h"
#include "shared/match/arena/Arena.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/arena/TriggerZone.h"
#include "shared/match/arena/WarmupZone.h"
#include "shared/match/data/GameModeConfig.h"
#include "shared/match/data/GameModeOptions.h"
#include "shared/match/data/GameScoringOptions.h"
#include "shared/match/data/TutorialWorkshop.h"
#include "shared/match/effects/GameModeEffectList.h"
#include "shared/match/effects/MapIngredientGameModeEffect.h"
#include "shared/match/effects/ScreenEffects.h"
#include "shared/match/effects/ServerEffects.h"
#include "shared/match/effects/ToggleAbilitiesGameModeEffect.h"
#include "shared/match/modes/GameModeBlueprints.h"
#include "shared/match/scripting/ScriptTasks.h"
#include "shared/match/scripting/TutorialMonitors.h"
#include "shared/match/spawning/NPCSpawner.h"
#include "shared/match/spawning/PlayerSpawner.h"
#include "shared/match/spawning/SpawnDoor.h"
#include "shared/match/spawning/SpawnPoint.h"
#include "shared/netcode/replication/NetworkedTemplatePoolSettings.h"
#include "shared/pawn/core/PawnCollider.h"
#include "shared/pawn/core/PawnInfo.h"
#include "shared/pawn/data/AnimationSettings.h"
#include "shared/pawn/data/AppliedMovementSettings.h"
#include "shared/pawn/data/BodyPartDefinition.h"
#include "shared/pawn/data/ColliderSettings.h"
#include "shared/pawn/data/PawnDescriptor.h"
#include "shared/pawn/data/PawnSettings.h"
#include "shared/pawn/data/ProtoAttributesAsset.h"
#include "shared/pawn/movement/CommonFactorParams.h"
#include "shared/streaming/TwitchOperationConfigurations.h"
#include "shared/telemetry/GameplayTelemetryDefinitions.h"
#include "shared/ui_toolkit/localization/LocalizationDBData.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"
#include "shared/vfx/WaterData.h"

namespace Zanter {

void AddSharedTypes(Engine::Types& types) {
  AddBaseTypes(types);
  types.Module("Abilities");
  types.Add<AbilityLaunchTable>();
  types.Add<AbilityPoolSettings>();
  types.Add<AbilityStatePoolSettings>();
  types.Add<AoEZoneProjectileData>();
  types.Add<AttackAbilityData>();
  types.Add<AttackCollisionComponent>();
  types.Add<BaseAbilityData>();
  types.Add<BasePhaseData>();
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
  types.Add<ProjectilePoolSettings>();
  types.Add<RangedAttackAbilityData>();
  types.Add<ResourceAbilityData>();
  types.Add<SimpleAttackAbilityData>();
  types.Add<SimpleProjectileData>();
  types.Add<SingleContainerAbilityData>();
  types.Add<SprintAbilityData>();
  types.Add<TeleportAbilityData>();
  types.Add<ToggleAbilityData>();
  types.Add<WeaponCollider>();

  types.Module("Bots");
  types.Add<AIAwarenessSettings>();
  types.Add<AINavigationSettings>();
  types.Add<AIPatrolMapData, PatrolTaskData, WayPoint>();
  types.Add<AISettings>();
  types.Add<BehaviorData>();
  types.Add<BotAttributes>();
  types.Add<BotCurvePath>();
  types.Add<BotDescriptor>();
  types.Add<NameGenerator>();
  types.Add<NavigationEstimationAnchor>();

  types.Module("Customization");
  types.Add<CharacterPhysicalAspectData>();
  types.Add<OnlineCustomizationSettings>();
  types.Add<Package>();
  types.Add<Part>();
  types.Add<Preset>();
  types.Add<TeamCustomizationDescriptor>();
  types.Add<TeamCustomizationSettings>();
  types.Add<ToneCombination>();
  types.Add<CustomizableItem>();
  types.Add<PaletteDescription>();
  types.Add<SurfaceDefinition>();

  types.Module("Input");
  types.Add<BillboardTargetingSettings>();
  types.Add<BrainSettings>();
  types.Add<InputSettings>();
  types.Add<LocalAwarenessSettings>();

  types.Module("Match");
  // Components of arena scenes
  types.Add<Arena, ControlZone, TriggerZone, Pickable, HealthPickup, WarmupZone, BaseMapIngredient>();
  types.Add<SpawnPoint, SpawnDoor, NPCSpawner, PlayerSpawner, BasicTarget>();
  types.Add<GameModeBlueprintBase, GameModeBlueprintClassic, GameModeBlueprintDomination, GameModeBlueprintEmpty,
            GameModeBlueprintTraining>();
  // Classes used by the scripts of game modes
  types.Add<GameModeEffectLauncher, MonitorCondition, TutorialWorkshopLauncher>();
  types.Add<AbilityMonitor, ControlZoneMonitor, GameWonMonitor, GameplayAttributeMonitor, PawnDistanceMonitor,
            PopupModalMonitor, ScoringMonitor, StatsMonitor>();
  types.Add<ObjectiveCountMonitor, TUT_ObjectiveAbilityMonitor, TUT_ObjectiveControlZoneMonitor,
            TUT_ObjectiveLockOnMonitor, TUT_PlayerInputMonitor>();
  types.Add<TutorialWorkshop, TutorialObjective>();
  types.Add<GameModeEffectList>();
  types.Add<AbilityGameModeEffect, ControlBotGameModeEffect, GrantScoreForTeamGameModeEffect,
            LaunchScoringGameModeEffect, MapIngredientGameModeEffect, PauseGameModeEffect,
            QuitBehaviorTreeGameModeEffect, ScoringGameModeEffect, SpawnBotGameModeEffect, TeleportPawnGameModeEffect,
            ToggleAbilitiesGameModeEffect, ToggleObjectiveWidgetGameModeEffect>();
  types.Add<AnimatedPopupGameModeEffect, HideAnimatedPopupGameModeEffect, PopupGameModeEffect,
            ToggleWidgetVisibilityGameModeEffect>();
  types.Add<GameModeConfig>();
  types.Add<GameModeOptions>();
  types.Add<GameScoringOptions>();

  types.Module("Netcode");
  types.Add<NetworkedTemplatePoolSettings>();

  types.Module("Pawn");
  types.Add<TimedFactorParams, CommonFactorParams>();
  types.Add<BoostFactorParams, GravityFactorParams, JumpFactorParams, WindFactorParams>();
  types.Add<AnimationSettings>();
  types.Add<AppliedMovementSettings>();
  types.Add<BodyPartDefinition>();
  types.Add<ColliderSettings>();
  types.Add<PawnCollider>();
  types.Add<PawnDescriptor>();
  types.Add<PawnSettings>();
  types.Add<PawnAttributesAsset, ProtoAttributesAsset, DroneAttributesAsset>();
  types.Add<ProtoInfo>();

  types.Module("Startup");
  types.Add<ArenaDescriptor>();
  types.Add<AvailableScenesData>();
  types.Add<GlobalConfigsAsset>();
  types.Add<VersionWatermarked>();

  types.Module("Streaming");
  types.Add<TwitchOperationConfigurations>();

  types.Module("Telemetry");
  types.Add<GameplayTelemetryDefinitions>();

  types.Module("UiToolkit");
  types.Add<Tessaryn::Localization::LocalizationDBData>();
  types.Add<Tessaryn::Localization::LocalizedText>();
  types.Add<LocalizedUIText>();
  types.Add<LocalizedWorldText>();

  types.Module("Vfx");
  types.Add<WaterSystem::Data::WaterSettingsData>();
  types.Add<WaterSystem::Data::WaterSurfaceData>();
}

}  // namespace Zanter
