#include "client/game/GameTypes.h"

#include "client/game/match/arena/Arena.h"
#include "client/game/match/arena/BaseMapIngredient.h"
#include "client/game/match/arena/CameraSpline.h"
#include "client/game/match/arena/ControlZone.h"
#include "client/game/match/arena/TriggerZone.h"
#include "client/game/match/arena/WarmupZone.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/camera/CameraUtilities.h"
#include "client/game/match/effects/MapIngredientGameModeEffect.h"
#include "client/game/match/effects/RulesEffects.h"
#include "client/game/match/effects/ScreenEffects.h"
#include "client/game/match/effects/ServerEffects.h"
#include "client/game/match/effects/SoundEventGameModeEffect.h"
#include "client/game/match/effects/ToggleAbilitiesGameModeEffect.h"
#include "client/game/match/legacy/ForceBundle.h"
#include "client/game/match/legacy/PlayerAnimStateFXBehaviour.h"
#include "client/game/match/legacy/PlayerInfo.h"
#include "client/game/match/legacy/PlayerVelocityAndDraftFX.h"
#include "client/game/match/legacy/SkidMarkDecal.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/modes/GameModeBlueprintBase.h"
#include "client/game/match/modes/GameModeBlueprints.h"
#include "client/game/match/modes/GameModeDomination.h"
#include "client/game/match/modes/GameModeTutorial.h"
#include "client/game/match/modes/GymModes.h"
#include "client/game/match/props/BallEffects.h"
#include "client/game/match/props/CameraDrone.h"
#include "client/game/match/props/CourseProps.h"
#include "client/game/match/props/GoalProps.h"
#include "client/game/match/props/TrainingTarget.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/match/scripting/Monitors.h"
#include "client/game/match/scripting/ScriptTasks.h"
#include "client/game/match/scripting/TutorialMonitors.h"
#include "client/game/match/show/AnnouncerManager.h"
#include "client/game/match/show/AnnouncerSettings.h"
#include "client/game/match/show/ArenaEntrance.h"
#include "client/game/match/show/ArenaEntranceLasers.h"
#include "client/game/match/show/AsymFrustum.h"
#include "client/game/match/show/CameraDirector.h"
#include "client/game/match/show/CinematicEvents.h"
#include "client/game/match/show/Cutscene.h"
#include "client/game/match/show/CutscenePlayer.h"
#include "client/game/match/show/CutsceneTriggerer.h"
#include "client/game/match/show/Splitscreen.h"
#include "client/game/match/spawning/NPCSpawner.h"
#include "client/game/match/spawning/PlayerSpawner.h"
#include "client/game/match/spawning/RespawnManager.h"
#include "client/game/match/spawning/SpawnDoor.h"
#include "client/game/match/spawning/SpawnPoint.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGameMatchTypes(Engine::Types& types) {
  types.Module("Match");
  types.Add<AbilityGameModeEffect>();
  types.Add<AnalyticsReportGameModeEffect>();
  types.Add<AnimatedPopupGameModeEffect>();
  types.Add<Arena>();
  types.Add<ArenaEntrance, ArenaEntranceCues, ArenaEntranceNeon, ArenaEntranceTunnel, ArenaEntranceTvCountdown,
            ArenaEntranceWallPusher, ArenaEntranceWallSeparator, ArenaEntranceLasers, ArenaEntranceLasersTeamColor>();
  types.Add<AsymFrustum, CameraDirector, SplitscreenAdaptativeCamera, SplitscreenDisplayer, SplitscreenManager>();
  types.Add<Cutscene, CutsceneCameraRoot, CutsceneMap, CutscenePlayer, CutsceneTriggerer>();
  types.Add<CinematicEventReceiver, CinematicEventSender, CutsceneTransitionPlayableAsset, CrowdEventPlayableAsset,
            DisplayPlayerCardEventPlayableAsset>();
  types.Add<BaseMapIngredient>();
  types.Add<CameraSpline>();
  types.Add<ControlBotGameModeEffect>();
  types.Add<ControlZone>();
  types.Add<GameManager>();
  types.Add<GameModeBase>();
  types.Add<GameModeBlueprintBase>();
  types.Add<GameModeBlueprintClassic>();
  types.Add<GameModeBlueprintDomination>();
  types.Add<GameModeBlueprintEmpty>();
  types.Add<GameModeBlueprintTraining>();
  types.Add<GameModeDomination>();
  types.Add<GameModeDominationBase<GameModeDominationStateToken, GameModeBlueprintDomination>>();
  types.Add<GameModeMainTimerEffect>();
  types.Add<GameModeStartWarmupCountdownEffect>();
  types.Add<GrantScoreForTeamGameModeEffect>();
  types.Add<HealthPickup>();
  types.Add<HideAnimatedPopupGameModeEffect>();
  types.Add<LaunchScoringGameModeEffect>();
  types.Add<MapIngredientGameModeEffect>();
  types.Add<NPCSpawner>();
  types.Add<PauseGameModeEffect>();
  types.Add<Pickable>();
  types.Add<PopupGameModeEffect>();
  types.Add<QuitBehaviorTreeGameModeEffect>();
  types.Add<PlayerSpawner>();
  types.Add<RespawnManager>();
  types.Add<ScoringGameModeEffect>();
  types.Add<SoundEventGameModeEffect>();
  types.Add<AnnouncerManager, AnnouncerSettings, AnnouncerManagerSettings>();
  types.Add<SpawnBotGameModeEffect>();
  types.Add<SpawnDoor>();
  types.Add<SpawnPoint>();
  types.Add<SwitchGameModeOptionsEffect>();
  types.Add<SwitchGameModeScoringOptionsEffect>();
  types.Add<TeleportPawnGameModeEffect>();
  types.Add<ToggleAbilitiesGameModeEffect>();
  types.Add<ToggleGameModeScoringSystemEffect>();
  types.Add<ToggleObjectiveWidgetGameModeEffect>();
  types.Add<ToggleWidgetVisibilityGameModeEffect>();
  types.Add<TriggerZone>();
  types.Add<WarmupZone>();
  types.Add<GameModeClassic, GameModeEmpty, GameModeTraining>();
  types.Add<BasicTarget, Checkpoint, LapManager, StarBehavior, StarManager, TimeAttackGate, TrackPoint>();
  types.Add<GoalDrone, GoalGameplay, GoalVisual>();
  types.Add<BallFXController, BallVFXAnimatorHandler, CameraDrone>();
  types.Add<CameraCinematicBars, CameraSystem, SimpleOrbitCam>();
  types.Add<PlayerAnimStateFXBehaviour, PlayerForceBundle, PlayerInfo, PlayerVelocityAndDraftFX, SkidMarkDecal>();
  types.Add<GameModeTutorial, GameModeEffectLauncher, MonitorCondition, TutorialWorkshopLauncher>();
  types.Add<AbilityMonitor, ControlZoneMonitor, GameWonMonitor, GameplayAttributeMonitor, PawnDistanceMonitor,
            PopupModalMonitor, ScoringMonitor, StatsMonitor>();
  types.Add<ObjectiveCountMonitor, TUT_ObjectiveAbilityMonitor, TUT_ObjectiveControlZoneMonitor,
            TUT_ObjectiveLockOnMonitor, TUT_PlayerInputMonitor>();
}

}  // namespace Zanter
