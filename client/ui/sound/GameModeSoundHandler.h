#pragma once
#include "client/game/audio/presets/SoundSets.h"
#include "client/ui/sound/ISoundHandler.h"

namespace Zanter {

class ControlZone;
struct GameModeOptions;
enum class ScoreTypes : int32_t;

/// Holds the game's general sound set. It plays nothing: pawns, props and the other handlers have their own sounds.
class GameSoundHandler : public ISoundHandler {
public:
  void Register(World&) override {}

  static void Describe(Schema<GameSoundHandler>& schema);

private:
  Ref<GameSoundSet> m_GameSounds;
};

/// Plays the sounds for the rules of a match: start and end, scores, timers, control zones and respawning.
class GameModeSoundHandler : public ISoundHandler {
public:
  void Register(World& world) override;

  /// Returns the emitter on the zone's own node. Logs a warning and returns null if it is missing.
  static Ref<SoundEmitter> TryGetEmitter(const ControlZone* zone);

  static void Describe(Schema<GameModeSoundHandler>& schema);

private:
  /// Returns null unless a match is being played. Players who join late receive its scores before.
  const GameModeOptions* RunningOptions() const;

  void OnMatchStarted();
  void OnTeamsWinGame(const std::vector<uint8_t>& teamIds);
  void OnTeamScoreChange(uint8_t teamId, ScoreTypes scoreType, int32_t score);
  void OnScoreChangedForTeam(uint8_t teamId, ScoreTypes scoreType, int32_t score);
  void OnLocalPlayerWaitingToRespawn(bool isWaitingStarted, bool isWaitingInProgress, float respawnTimeLeft);
  void OnWarmupCountdownUpdated(float time);
  void OnGameTimerChanged(float time, float previousTime);

  void OnZoneCaptureStarted(ControlZone* zone, uint8_t teamId, int32_t groupCaptureLevel);
  void OnZoneCaptureProgress(ControlZone* zone, uint8_t teamId, float progress, int32_t playerCount);
  void OnZoneContested(ControlZone* zone, uint8_t ownerTeamId, uint8_t contestingTeamId);
  void OnZoneCaptured(ControlZone* zone, uint8_t previousOwnerTeamId, uint8_t currentOwnerTeamId);
  void OnZoneFreed(ControlZone* zone) { StopCapturing(zone); }
  void OnZoneStealingOrClearingPaused(ControlZone* zone, uint8_t) { StopCapturing(zone); }
  void OnZoneTeamDomination(uint8_t) { m_GameModeSounds->m_ZoneDominationFeedback.Play(); }
  /// Stops the sound that loops during a capture. Returns the zone's emitter.
  Ref<SoundEmitter> StopCapturing(const ControlZone* zone) const;

  World* m_world = nullptr;
  Ref<GameModeSoundSet> m_GameModeSounds;
  int32_t m_HighestScoreReached = 0;  // highest score of any team in this match
};

}  // namespace Zanter
