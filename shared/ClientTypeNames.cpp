#include "shared/SharedTypes.h"

namespace Zanter {

std::span<const std::string_view> ClientTypeNames() {
  static constexpr std::string_view names[] = {
      // Arenas: visuals and sounds
      "AdplaneTextController", "ArenaDrone", "ArenaEntrance", "ArenaEntranceCues", "ArenaEntranceLasersTeamColor",
      "ArenaEntranceNeon", "ArenaEntranceTunnel", "CollisionSurfacesContainer", "ControlZoneView", "DynamicDecal",
      "DynamicDeferredDecalRenderer", "GlowObject", "SoundAmbient3D", "SoundAmbientZone", "SoundArenaController",
      "SoundBankComponent", "SoundEmitter", "SoundEventTrigger", "SoundRoom", "SoundRtpcValueProvider",
      "SoundTimelineTrack", "SpawnDoorView", "SpectatorSpawner", "SpawnPointView", "TriggerZoneView", "VolumetricLight",
      "VolumetricRenderer", "WarmupZoneView",
      // Arenas: cameras
      "AsymFrustum", "CameraDirector", "CameraSpline", "CameraSystem", "CutsceneTriggerer",
      "PostProcessQualitySwitcher", "SplitscreenAdaptativeCamera",
      // Game modes
      "AnalyticsReportGameModeEffect", "Checkpoint", "ClassicModeView", "GameModeMainTimerEffect",
      "GameModeStartWarmupCountdownEffect", "GameModeView", "GoalDrone", "GoalGameplay", "GoalVisual", "LapManager",
      "SoundEventGameModeEffect", "TimeAttackGate", "TrackPoint",
      // Bodies of skaters and drones
      "AnimationEventAudioPreset", "CharacterSoundComponent", "DroneInfo", "DroneNetworkComponent", "DroneRotorRotate",
      "DroneVisual", "IsAttackingStateMachineEvent", "PlayerAnimationEventHandler", "PlayerModelPostProcess",
      "PlayerVelocityAndDraftFX", "SkateGround", "SkateSounds", "WeaponIKSolver",
      // Visuals and sounds of abilities and projectiles
      "BallFXController", "BaseProjectileAudioVisualComponent", "FeedbackTableContainer", "SoundEventData",
      "StatusEffectSettings", "TelegraphComponent", "TelegraphSettings", "UISafeArea",
      // What the crowd does on commands
      "TwitchCapoOperationConfiguration", "TwitchClapOperationConfiguration", "TwitchCrowdChantOperationConfiguration",
      "TwitchCrowdConfettiOperationConfiguration", "TwitchCrowdReactionOperationConfiguration",
      "TwitchCrowdWaveOperationConfiguration", "TwitchJumbotronTextOperationConfiguration",
      // Global settings
      "BlueNoiseSamples", "CutsceneMap", "GameModeStoryVisualSettings", "PostMatchFlowStateSequencesData"};
  return names;
}

}  // namespace Zanter
