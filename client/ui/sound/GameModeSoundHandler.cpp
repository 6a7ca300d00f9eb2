#include "client/ui/sound/GameModeSoundHandler.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/modes/GameModeUtils.h"
#include "client/game/match/root/GameManager.h"
#include "engine/world/World.h"
#include "shared/match/arena/ControlZone.h"

namespace Zanter {
namespace {

bool IsLocalTeam(uint8_t team) { return !GameModeUtils::IsSpectator() && team == GameModeUtils::GetLocalTeamID(); }

template <class F> void PlayFirst(const std::vector<FloatSoundEventEntry>& entries, F fits) {
  const auto found = std::ranges::find_if(entries, fits, &FloatSoundEventEntry::m_Value);
  if (found != entries.end()) found->m_SoundEvent.Play();
}

}  // namespace

void GameSoundHandler::Describe(Schema<GameSoundHandler>& schema) {
  schema.Optional<&GameSoundHandler::m_GameSounds>();
}

void GameModeSoundHandler::Describe(Schema<GameModeSoundHandler>& schema) {
  schema.Fields<&GameModeSoundHandler::m_GameModeSounds>();
}

void GameModeSoundHandler::Register(World& world) {
  using Hub = EventsContainer::Gameplay;
  using T = GameModeSoundHandler;
  m_world = &world;
  if (!m_GameModeSounds) return;
  m_hub.Add<&T::OnMatchStarted>(Hub::MatchStarted, this);
  m_hub.Add<&T::OnTeamsWinGame>(Hub::TeamListWinsGame, this);
  m_hub.Add<&T::OnTeamScoreChange>(Hub::ScoreChangedForTeam, this);
  m_hub.Add<&T::OnLocalPlayerWaitingToRespawn>(Hub::LocalPlayerWaitingToRespawn, this);
  m_hub.Add<&T::OnZoneCaptureStarted>(Hub::ZoneCaptureStarted, this);
  m_hub.Add<&T::OnZoneCaptureStarted>(Hub::ZoneStealingOrClearingStarted, this);
  m_hub.Add<&T::OnZoneCaptureProgress>(Hub::ZoneCaptureProgress, this);
  m_hub.Add<&T::OnZoneContested>(Hub::ZoneContested, this);
  m_hub.Add<&T::OnZoneCaptured>(Hub::ZoneCaptured, this);
  m_hub.Add<&T::OnZoneTeamDomination>(Hub::ZoneTeamDomination, this);
  m_hub.Add<&T::OnZoneFreed>(Hub::ZoneFreed, this);
  m_hub.Add<&T::OnZoneStealingOrClearingPaused>(Hub::ZoneStealingOrClearingPaused, this);
  m_hub.Add<&T::OnGameTimerChanged>(Hub::GameTimerChanged, this);
  m_hub.Add<&T::OnWarmupCountdownUpdated>(Hub::WarmupCountdownUpdated, this);
  m_hub.Add<&T::OnScoreChangedForTeam>(Hub::ScoreChangedForTeam, this);
}

const GameModeOptions* GameModeSoundHandler::RunningOptions() const {
  const GameManager* match = m_world->Get<GameManager>();
  const bool isPlaying = match && match->GameMode() && match->MatchState() == MatchState::Playing;
  return isPlaying ? &match->GameMode()->CurrentGameModeOptions() : nullptr;
}

// Match and scores

void GameModeSoundHandler::OnMatchStarted() {
  m_GameModeSounds->m_MatchStarted.Play();
  m_HighestScoreReached = 0;
}

void GameModeSoundHandler::OnTeamsWinGame(const std::vector<uint8_t>& teamIds) {
  const GameModeSoundSet& sounds = *m_GameModeSounds;
  const GameManager* match = m_world->Get<GameManager>();
  const uint8_t team = match ? match->CompetingTeam() : GameModeScoreboard::NoTeam;
  const bool isDefeat = team != GameModeScoreboard::NoTeam && !std::ranges::count(teamIds, team);
  if (isDefeat) return void(sounds.m_MatchDefeat.Play());
  (teamIds.size() < 2 ? sounds.m_MatchVictory : sounds.m_MatchTied).Play();
}

void GameModeSoundHandler::OnTeamScoreChange(uint8_t teamId, ScoreTypes scoreType, int32_t) {
  if (scoreType != ScoreTypes::TotalScore || !RunningOptions()) return;
  (IsLocalTeam(teamId) ? m_GameModeSounds->m_TeamScoredPoints : m_GameModeSounds->m_EnemyTeamScoredPoints).Play();
}

/// The sound for each number of remaining points plays once in a match, for the team that gets there first.
void GameModeSoundHandler::OnScoreChangedForTeam(uint8_t teamId, ScoreTypes scoreType, int32_t score) {
  const GameModeOptions* options = RunningOptions();
  if (scoreType != ScoreTypes::TotalScore || !options || !options->m_GameWonOnScoreReached) return;
  for (const ScoreLeftEvent& mark : m_GameModeSounds->m_SoundsForScoreRemaining) {
    const int64_t threshold = int64_t(options->m_ScoreToWin) - mark.m_ScoreLeft;
    if (m_HighestScoreReached >= threshold || threshold > score) continue;
    (IsLocalTeam(teamId) ? mark.m_SoundEventYourTeam : mark.m_SoundEventOtherTeams).Play();
  }
  m_HighestScoreReached = std::max(m_HighestScoreReached, score);
}

void GameModeSoundHandler::OnLocalPlayerWaitingToRespawn(bool isWaitingStarted, bool isWaitingInProgress, float) {
  if (isWaitingStarted && isWaitingInProgress) return;
  (isWaitingStarted ? m_GameModeSounds->m_LeftLimbo : m_GameModeSounds->m_EnteredLimbo).Play();
}

void GameModeSoundHandler::OnWarmupCountdownUpdated(float time) {
  PlayFirst(m_GameModeSounds->m_SoundsDuringWarmupWithTimeRemaining,
            [&](float mark) { return Abs(mark - time) < 0.000001f; });
}

/// For players who join late, the timer jumps from 0 to the current time.
void GameModeSoundHandler::OnGameTimerChanged(float time, float previousTime) {
  const GameModeOptions* options = RunningOptions();
  if (!options || !options->m_GameEndsOnTimer || previousTime == 0) return;
  PlayFirst(m_GameModeSounds->m_SoundsDuringGameWithTimeRemaining, [&](float mark) {
    return options->m_GameDuration - time <= mark && mark < options->m_GameDuration - previousTime;
  });
}

// Control zones

Ref<SoundEmitter> GameModeSoundHandler::TryGetEmitter(const ControlZone* zone) {
  if (!zone) {
    Logs::LogWarning(Logs::Cat::SOUND, "The control zone given is null. No sounds will be played.");
    return {};
  }
  const Ref<SoundEmitter> emitter = zone->GetNode().Find<SoundEmitter>();
  if (!emitter) {
    Logs::LogWarning(Logs::Cat::SOUND, "Missing a valid sound emitter on the control zone {0}", zone->GetNode().Name());
  }
  return emitter;
}

Ref<SoundEmitter> GameModeSoundHandler::StopCapturing(const ControlZone* zone) const {
  const Ref<SoundEmitter> emitter = TryGetEmitter(zone);
  m_GameModeSounds->m_ZoneCapturing.Stop(emitter);
  return emitter;
}

void GameModeSoundHandler::OnZoneCaptureStarted(ControlZone* zone, uint8_t, int32_t) {
  const Ref<SoundEmitter> emitter = TryGetEmitter(zone);
  if (!emitter) return;
  m_GameModeSounds->m_ZoneCaptureContested.Stop(emitter);
  m_GameModeSounds->m_ZoneCapturing.Play(emitter);
  m_GameModeSounds->m_ZoneCaptureStart.Play(emitter);
}

void GameModeSoundHandler::OnZoneCaptureProgress(ControlZone* zone, uint8_t, float progress, int32_t playerCount) {
  const Ref<SoundEmitter> emitter = TryGetEmitter(zone);
  m_GameModeSounds->m_ZoneCaptureProgress.SetValue(emitter, progress);
  m_GameModeSounds->m_ZoneCapturingPlayerCount.SetValue(emitter, float(playerCount));
}

void GameModeSoundHandler::OnZoneContested(ControlZone* zone, uint8_t, uint8_t) {
  if (const Ref<SoundEmitter> emitter = StopCapturing(zone)) m_GameModeSounds->m_ZoneCaptureContested.Play(emitter);
}

void GameModeSoundHandler::OnZoneCaptured(ControlZone* zone, uint8_t previousOwnerTeamId, uint8_t currentOwnerTeamId) {
  const Ref<SoundEmitter> emitter = StopCapturing(zone);
  if (!emitter || previousOwnerTeamId == currentOwnerTeamId) return;
  const GameModeSoundSet& sounds = *m_GameModeSounds;
  if (IsLocalTeam(currentOwnerTeamId)) return void(sounds.m_ZoneCapturedByAllies.Play(emitter));
  (IsLocalTeam(previousOwnerTeamId) ? sounds.m_ZoneLost : sounds.m_ZoneCapturedNeutral).Play(emitter);
}

}  // namespace Zanter
