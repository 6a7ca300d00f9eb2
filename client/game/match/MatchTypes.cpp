#include "client/game/GameTypes.h"

#include "client/game/match/arena/CameraSpline.h"
#include "client/game/match/arena/ControlZoneView.h"
#include "client/game/match/arena/TriggerZoneView.h"
#include "client/game/match/arena/WarmupZoneView.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/camera/CameraUtilities.h"
#include "client/game/match/effects/RulesEffects.h"
#include "client/game/match/effects/SoundEventGameModeEffect.h"
#include "client/game/match/legacy/ForceBundle.h"
#include "client/game/match/legacy/PlayerAnimStateFXBehaviour.h"
#include "client/game/match/legacy/PlayerInfo.h"
#include "client/game/match/legacy/PlayerVelocityAndDraftFX.h"
#include "client/game/match/legacy/SkidMarkDecal.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/modes/GameModeDomination.h"
#include "client/game/match/modes/GameModeTutorial.h"
#include "client/game/match/modes/GameModeView.h"
#include "client/game/match/modes/GymModes.h"
#include "client/game/match/props/BallEffects.h"
#include "client/game/match/props/CameraDrone.h"
#include "client/game/match/props/CourseProps.h"
#include "client/game/match/props/GoalProps.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/match/scripting/MatchScriptHost.h"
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
#include "client/game/match/spawning/RespawnManager.h"
#include "client/game/match/spawning/SpawnDoorView.h"
#include "client/game/match/spawning/SpawnPointView.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGameMatchTypes(Engine::Types& types) {
  types.Module("Match");
  types.Add<ArenaEntrance, ArenaEntranceCues, ArenaEntranceNeon, ArenaEntranceTunnel, ArenaEntranceTvCountdown,
            ArenaEntranceWallPusher, ArenaEntranceWallSeparator, ArenaEntranceLasers, ArenaEntranceLasersTeamColor>();
  types.Add<AsymFrustum, CameraDirector, SplitscreenAdaptativeCamera, SplitscreenDisplayer, SplitscreenManager>();
  types.Add<Cutscene, CutsceneCameraRoot, CutsceneMap, CutscenePlayer, CutsceneTriggerer>();
  types.Add<CinematicEventReceiver, CinematicEventSender, CutsceneTransitionPlayableAsset, CrowdEventPlayableAsset,
            DisplayPlayerCardEventPlayableAsset>();
  types.Add<CameraSpline>();
  types.Add<GameManager>();
  types.Add<GameModeBase>();
  types.Add<GameModeDomination>();
  types.Add<GameModeDominationBase<GameModeDominationStateToken, GameModeBlueprintDomination>>();
  types.Add<GameModeMainTimerEffect>();
  types.Add<GameModeStartWarmupCountdownEffect>();
  types.Add<RespawnManager>();
  types.Add<SoundEventGameModeEffect>();
  types.Add<AnnouncerManager, AnnouncerSettings, AnnouncerManagerSettings>();
  types.Add<SwitchGameModeOptionsEffect>();
  types.Add<SwitchGameModeScoringOptionsEffect>();
  types.Add<ToggleGameModeScoringSystemEffect>();
  types.Add<GameModeClassic, GameModeEmpty, GameModeTraining>();
  types.Add<Checkpoint, LapManager, StarBehavior, StarManager, TimeAttackGate, TrackPoint>();
  types.Add<GoalDrone, GoalGameplay, GoalVisual>();
  types.Add<BallFXController, BallVFXAnimatorHandler, CameraDrone>();
  types.Add<CameraCinematicBars, CameraSystem, SimpleOrbitCam>();
  types.Add<PlayerAnimStateFXBehaviour, PlayerForceBundle, PlayerInfo, PlayerVelocityAndDraftFX, SkidMarkDecal>();
  types.Add<GameModeTutorial>();
  types.Add<MatchScriptHost, GameModeView, ClassicModeView>();
  types.Add<ControlZoneView, SpawnDoorView, SpawnPointView, TriggerZoneView, WarmupZoneView>();
}

}  // namespace Zanter
