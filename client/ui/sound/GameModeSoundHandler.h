#pragma once
#include "client/game/audio/presets/SoundSets.h"
#include "client/ui/sound/ISoundHandler.h"

namespace Zanter {

class ControlZone;
struct GameModeOptions;
enum class ScoreTypes : int32_t;

/// Holds the game's general sound set. It plays nothing: pawns, props and the handlers beside it have their own sounds.
class GameSoundHandler : public ISoundHandler {
public:
  void Register(World&) override {}

  static void Describe(Schema<GameSoundHandler>& schema);

private:
  Ref<GameSoundSet> m_GameSounds;
};

/// The sounds of a match's rules: start and end, scores, timers, control zones, the wait for a respawn.
class GameModeSoundHandler : public ISoundHandler {
public:
  void Register(World& world) override;

  /// That on the zone's own node. None, and a warning, without it.
  static Ref<SoundEmitter> TryGetEmitter(const ControlZone* zone);

  static void Describe(Schema<GameModeSoundHandler>& schema);

private:
  /// Null outside of a match.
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
  void OnZoneFreed(ControlZone* zone) { StopLoops(zone); }
  void OnZoneStealingOrClearingPaused(ControlZone* zone, uint8_t) { StopLoops(zone); }
  void OnZoneTeamDomination(uint8_t) { m_GameModeSounds->m_ZoneDominationFeedback.Play(); }
  /// Returns the zone's emitter.
  Ref<SoundEmitter> StopLoops(const ControlZone* zone) const;

  World* m_world = nullptr;
  Ref<GameModeSoundSet> m_GameModeSounds;
  int32_t m_HighestScoreReached = 0;  // by any team, in this match
};

}  // namespace Zanter
