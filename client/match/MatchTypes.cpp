#include "client/ClientTypes.h"
#include "client/match/arena/Arena.h"
#include "client/match/arena/BaseMapIngredient.h"
#include "client/match/arena/CameraSpline.h"
#include "client/match/arena/ControlZone.h"
#include "client/match/arena/TriggerZone.h"
#include "client/match/arena/WarmupZone.h"
#include "client/match/data/GameModeConfig.h"
#include "client/match/data/GameModeEffectList.h"
#include "client/match/data/GameModeOptions.h"
#include "client/match/data/GameScoringOptions.h"
#include "client/match/effects/MapIngredientGameModeEffect.h"
#include "client/match/effects/RulesEffects.h"
#include "client/match/effects/ScreenEffects.h"
#include "client/match/effects/ServerEffects.h"
#include "client/match/effects/SoundEventGameModeEffect.h"
#include "client/match/effects/ToggleAbilitiesGameModeEffect.h"
#include "client/match/modes/GameModeBase.h"
#include "client/match/modes/GameModeBlueprintBase.h"
#include "client/match/modes/GameModeBlueprints.h"
#include "client/match/modes/GameModeDomination.h"
#include "client/match/modes/GameModeTutorial.h"
#include "client/match/modes/GymModes.h"
#include "client/match/props/CourseProps.h"
#include "client/match/props/GoalProps.h"
#include "client/match/root/GameManager.h"
#include "client/match/scripting/ScriptTasks.h"
#include "client/match/scripting/TutorialMonitors.h"
#include "client/match/show/AnnouncerManager.h"
#include "client/match/show/ArenaDrone.h"
#include "client/match/show/ArenaEntrance.h"
#include "client/match/show/ArenaEntranceLasers.h"
#include "client/match/show/CinematicEvents.h"
#include "client/match/show/CutscenePlayer.h"
#include "client/match/show/CutsceneTriggerer.h"
#include "client/match/spawning/NPCSpawner.h"
#include "client/match/spawning/PlayerSpawner.h"
#include "client/match/spawning/RespawnManager.h"
#include "client/match/spawning/SpawnDoor.h"
#include "client/match/spawning/SpawnPoint.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddMatchTypes(Engine::Types& types) {
  types.Module("Match");
  types.Add<AbilityGameModeEffect>();
  types.Add<AnalyticsReportGameModeEffect>();
  types.Add<AnimatedPopupGameModeEffect>();
  types.Add<Arena>();
  types.Add<ArenaDrone>();
  types.Add<ArenaEntrance, ArenaEntranceCues, ArenaEntranceNeon, ArenaEntranceTunnel, ArenaEntranceTvCountdown,
            ArenaEntranceWallPusher, ArenaEntranceWallSeparator, ArenaEntranceLasers, ArenaEntranceLasersTeamColor>();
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
  types.Add<GameModeConfig>();
  types.Add<GameModeDomination>();
  types.Add<GameModeDominationBase<GameModeDominationStateToken, GameModeBlueprintDomination>>();
  types.Add<GameModeEffectList>();
  types.Add<GameModeMainTimerEffect>();
  types.Add<GameModeOptions>();
  types.Add<GameModeStartWarmupCountdownEffect>();
  types.Add<GameScoringOptions>();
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
  types.Add<GameModeTutorial, GameModeEffectLauncher, MonitorCondition, TutorialWorkshopLauncher>();
  types.Add<AbilityMonitor, ControlZoneMonitor, GameWonMonitor, GameplayAttributeMonitor, PawnDistanceMonitor,
            PopupModalMonitor, ScoringMonitor, StatsMonitor>();
  types.Add<ObjectiveCountMonitor, TUT_ObjectiveAbilityMonitor, TUT_ObjectiveControlZoneMonitor,
            TUT_ObjectiveLockOnMonitor, TUT_PlayerInputMonitor>();
}

}  // namespace Zanter
