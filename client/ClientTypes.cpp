#include "client/ClientTypes.h"

#include "client/abilities/BaseProjectileAudioVisualComponent.h"
#include "client/abilities/GlobalAbilitySettings.h"
#include "client/audio/SoundController.h"
#include "client/audio/SoundEmitter.h"
#include "client/audio/SoundManager.h"
#include "client/bots/BehaviorData.h"
#include "client/bots/NavigationEstimationAnchor.h"
#include "client/customization/CharacterPhysicalAspectData.h"
#include "client/customization/OnlineCustomizationSettings.h"
#include "client/customization/Package.h"
#include "client/customization/Preset.h"
#include "client/customization/TeamCustomizationSettings.h"
#include "client/flow/EndMatch.h"
#include "client/flow/LoadingCover.h"
#include "client/flow/Menu.h"
#include "client/flow/ScreenManager.h"
#include "client/foundation/math/shapes/SimpleShape.h"
#include "client/foundation/utils/Autodestruct.h"
#include "client/foundation/utils/FollowObject.h"
#include "client/foundation/utils/FollowTargetLateUpdate.h"
#include "client/foundation/utils/InterpolatedTransform.h"
#include "client/foundation/utils/KillAtStart.h"
#include "client/foundation/utils/ReferencedObject.h"
#include "client/hud/Hud.h"
#include "client/input/BillboardTargetingSettings.h"
#include "client/input/BrainSettings.h"
#include "client/input/CameraDirector.h"
#include "client/input/CameraSystem.h"
#include "client/input/InputSettings.h"
#include "client/input/ZanterInputManager.h"
#include "client/match/Arena.h"
#include "client/match/ControlZone.h"
#include "client/match/GameManager.h"
#include "client/match/GameModeBlueprints.h"
#include "client/match/GameModeConfig.h"
#include "client/match/GameModeDomination.h"
#include "client/match/GameModeOptions.h"
#include "client/match/GameScoringOptions.h"
#include "client/match/RespawnManager.h"
#include "client/match/SpawnDoor.h"
#include "client/match/SpawnPoint.h"
#include "client/match/TriggerZone.h"
#include "client/match/WarmupZone.h"
#include "client/match/effects/GameModeEffectList.h"
#include "client/match/effects/MapIngredientGameModeEffect.h"
#include "client/match/effects/RulesEffects.h"
#include "client/match/effects/ScreenEffects.h"
#include "client/match/effects/ServerEffects.h"
#include "client/match/effects/SoundEventGameModeEffect.h"
#include "client/match/effects/ToggleAbilitiesGameModeEffect.h"
#include "client/netcode/NetworkedTemplatePoolSettings.h"
#include "client/pawn/AnimationSettings.h"
#include "client/pawn/AppliedMovementSettings.h"
#include "client/pawn/BodyPartDefinition.h"
#include "client/pawn/ColliderSettings.h"
#include "client/pawn/PawnCollider.h"
#include "client/pawn/PawnDescriptor.h"
#include "client/pawn/PawnSettings.h"
#include "client/pawn/ProtoAttributesAsset.h"
#include "client/startup/boot/ArenaDescriptor.h"
#include "client/startup/boot/AvailableScenesData.h"
#include "client/startup/boot/Boot.h"
#include "client/startup/boot/GlobalConfigsAsset.h"
#include "client/startup/boot/Loader.h"
#include "client/startup/boot/Main.h"
#include "client/startup/boot/MobileBoot.h"
#include "client/startup/boot/VersionWatermarked.h"
#include "client/startup/results/ResultErrorUIMap.h"
#include "client/streaming/TwitchManager.h"
#include "client/vfx/GraphicsOptionsManager.h"
#include "client/vfx/PostProcessQualitySwitcher.h"
#include "client/vfx/SubsurfaceScatteringController.h"
#include "engine/type/Types.h"

namespace Zanter {

using namespace Tessaryn::SimpleShape;
using Tessaryn::Sound::SoundEmitter;
using Tessaryn::Utilities::ReferencedObject;

void AddClientTypes(Types& types) {
  types.Module("Foundation")
      .Add<Autodestruct, FollowObject, FollowTargetLateUpdate, InterpolatedTransform, KillAtStart, ReferencedObject,
           SimpleShapeBox, SimpleShapePath, SimpleShapeSphere>();
  types.Module("Startup")
      .Add<ArenaDescriptor, AvailableScenesData, Boot, GlobalConfigsAsset, Loader, Main, MobileBoot, ResultErrorUIMap,
           VersionWatermarked>();
  types.Module("Match")
      .Add<Arena, BaseMapIngredient, ControlZone, GameManager, GameModeBase, GameModeBlueprintBase,
           GameModeBlueprintClassic, GameModeBlueprintDomination, GameModeBlueprintEmpty, GameModeBlueprintTraining,
           GameModeConfig, GameModeDomination, GameModeOptions, GameScoringOptions, HealthPickup, Pickable,
           RespawnManager, SpawnDoor, SpawnPoint, TriggerZone, WarmupZone>();
  types.Module("Effects")
      .Add<AbilityGameModeEffect, AnalyticsReportGameModeEffect, AnimatedPopupGameModeEffect, ControlBotGameModeEffect,
           GameModeEffectList, GameModeMainTimerEffect, GameModeStartWarmupCountdownEffect,
           GrantScoreForTeamGameModeEffect, HideAnimatedPopupGameModeEffect, LaunchScoringGameModeEffect,
           MapIngredientGameModeEffect, PauseGameModeEffect, PopupGameModeEffect, QuitBehaviorTreeGameModeEffect,
           ScoringGameModeEffect, SoundEventGameModeEffect, SpawnBotGameModeEffect, SwitchGameModeOptionsEffect,
           SwitchGameModeScoringOptionsEffect, TeleportPawnGameModeEffect, ToggleAbilitiesGameModeEffect,
           ToggleGameModeScoringSystemEffect, ToggleObjectiveWidgetGameModeEffect,
           ToggleWidgetVisibilityGameModeEffect>();
  types.Module("Customization")
      .Add<CharacterPhysicalAspectData, OnlineCustomizationSettings, Package, Part, Preset, TeamCustomizationDescriptor,
           TeamCustomizationSettings, ToneCombination>();
  types.Module("Pawn")
      .Add<AnimationSettings, AppliedMovementSettings, BodyPartDefinition, ColliderSettings, PawnCollider,
           PawnDescriptor, PawnSettings, ProtoAttributesAsset>();
  types.Module("Netcode").Add<NetworkedTemplatePoolSettings>();
  types.Module("Abilities")
      .Add<BasePhaseData, BaseProjectileAudioVisualComponent, GameplayAttributeDefinitions, GlobalAbilitySettings>();
  types.Module("Bots").Add<BehaviorData, NavigationEstimationAnchor>();
  types.Module("Flow").Add<EndMatch, LoadingCover, Menu, ScreenManager>();
  types.Module("Hud").Add<Hud>();
  types.Module("Input")
      .Add<BillboardTargetingSettings, BrainSettings, CameraDirector, CameraSystem, InputSettings,
           ZanterInputManager>();
  types.Module("Audio").Add<SoundController, SoundEmitter, SoundManager>();
  types.Module("Vfx").Add<GraphicsOptionsManager, PostProcessQualitySwitcher, SubsurfaceScatteringController>();
  types.Module("Streaming").Add<TwitchManager>();
}

}  // namespace Zanter
