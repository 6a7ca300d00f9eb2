#include "client/game/match/show/AnnouncerManager.h"

#include "base/events/GameplayEvents.h"
#include "base/events/UIEvents.h"
#include "base/logging/Logs.h"
#include "client/game/audio/core/SoundController.h"
#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/modes/GameModeUtils.h"
#include "client/game/match/root/GameManager.h"
#include "engine/world/World.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/data/GameModeDominationNewCaptureInfo.h"

namespace Zanter {

void AnnouncerManager::Describe(Schema<AnnouncerManager>& schema) {
  schema.Optional<&AnnouncerManager::m_AnnouncerManagerSettings, &AnnouncerManager::m_AnnouncerSettings>();
}

void AnnouncerManager::Initialize() {
  if (!m_AnnouncerSettings) return Logs::LogWarning(Logs::Cat::SOUND, "No announcer settings specified.");
  if (!m_AnnouncerManagerSettings)
    return Logs::LogWarning(Logs::Cat::SOUND, "No announcer manager settings specified.");
  m_LocalTeamId = GameModeUtils::GetLocalTeamID();
  m_PriorityQueue.reserve(size_t(m_QueueEventPool.Size()));
  using Hub = EventsContainer::Gameplay;
  Listen<&AnnouncerManager::OnWarmupStarted>(Hub::WarmupStarted);
  Listen<&AnnouncerManager::OnGameTimerChanged>(Hub::GameTimerChanged);
  Listen<&AnnouncerManager::OnWarmupCountdownUpdated>(Hub::WarmupCountdownUpdated);
  Listen<&AnnouncerManager::OnScoreChangedForTeam>(Hub::ScoreChangedForTeam);
  Listen<&AnnouncerManager::OnTeamListWinsGame>(Hub::TeamListWinsGame);
  Listen<&AnnouncerManager::OnNewCapture>(Hub::DominationNewCaptureMessage);
}

void AnnouncerManager::OnDestroying() {
  OnDestroy.Raise();
  m_PriorityQueue.clear();
  Release(m_EventPlaying);
  Release(m_InterruptingEvent);
}

// Events that are announced

Ref<GameModeBase> AnnouncerManager::GameMode() const {
  const Ref<GameManager> match = GetNode().Find<GameManager>();
  return match ? match->GameMode() : nullptr;
}

void AnnouncerManager::OnWarmupStarted() {
  m_HighestScoreReached = 0;
  Queue(m_AnnouncerSettings->m_MapIntroduction);
}

void AnnouncerManager::OnWarmupCountdownUpdated(float timeLeft) {
  if (Abs(timeLeft - m_AnnouncerManagerSettings->m_TimeToFireCountdownBeforeMatch) >= 0.00001f) return;
  Queue(m_AnnouncerSettings->m_MatchStartCountdown);
}

/// For players who join late, the timer jumps from 0 to the current time.
void AnnouncerManager::OnGameTimerChanged(float time, float previousTime) {
  const Ref<GameModeBase> mode = GameMode();
  if (!mode || !mode->CurrentGameModeOptions().m_GameEndsOnTimer || previousTime == 0) return;
  const float duration = mode->CurrentGameModeOptions().m_GameDuration;
  const auto fallsTo = [&](float left) { return duration - previousTime > left && duration - time <= left; };
  if (fallsTo(60)) Queue(m_AnnouncerSettings->m_LastMinuteWarning);
  if (!fallsTo(30) || m_TeamAlmostWinEventSent) return;
  const GameModeScoreboard& scores = mode->Scoreboard();
  const uint8_t leader = scores.GetLeadingTeamId();
  const bool isTie =
      leader == GameModeScoreboard::NoTeam || scores.GetTeamScore(leader) == scores.GetSecondHighestScore();
  if (!isTie) AnnounceAlmostWin(leader);
}

void AnnouncerManager::AnnounceAlmostWin(uint8_t team) {
  Queue(team == m_LocalTeamId ? m_AnnouncerSettings->m_TeamAlmostWin : m_AnnouncerSettings->m_TeamAlmostLost, {}, team);
  m_TeamAlmostWinEventSent = true;
}

/// Players who join late receive the scores of one team after the other, before the match starts for them.
void AnnouncerManager::OnScoreChangedForTeam(uint8_t team, ScoreTypes scoreType, int32_t score) {
  const Ref<GameModeBase> mode = GameMode();
  if (scoreType != ScoreTypes::TotalScore || !mode || score <= m_HighestScoreReached) return;
  if (GetNode().Find<GameManager>()->MatchState() != MatchState::Playing) return;
  const GameModeOptions& options = mode->CurrentGameModeOptions();
  if (!options.m_GameWonOnScoreReached) return;

  const int64_t threshold = int64_t(options.m_ScoreToWin) - m_AnnouncerManagerSettings->m_AlmostWinPointsToReachVictory;
  if (m_HighestScoreReached < threshold && threshold <= score) AnnounceAlmostWin(team);
  const int64_t lead = int64_t(score) - mode->Scoreboard().GetSecondHighestScore();
  if (team != m_TeamAhead && lead > m_AnnouncerManagerSettings->m_TeamAheadScoreDifference) {
    team == m_LocalTeamId ? Queue(m_AnnouncerSettings->m_LocalTeamAhead, {}, team)
                          : QueueAboutEnemy(m_AnnouncerSettings->m_EnemyAhead, {}, team);
    m_TeamAhead = team;
  }
  m_HighestScoreReached = score;
}

void AnnouncerManager::OnTeamListWinsGame(const std::vector<uint8_t>& teams) {
  if (teams.empty()) return;
  Queue(m_AnnouncerSettings->m_TeamWins, CustomizationUtilities::RetrieveTeamName(teams.front()), teams.front());
}

void AnnouncerManager::OnNewCapture(const GameModeDominationNewCaptureInfo& capture) {
  const AnnouncerSettings& events = *m_AnnouncerSettings;
  const bool isOurs = IsOurs(capture.m_NewOwner), wasOurs = IsOurs(capture.m_PreviousOwner);
  if (capture.m_NewOwner == capture.m_PreviousOwner) return;
  if (capture.m_IsZoneDomination) {
    const std::string team = CustomizationUtilities::RetrieveTeamName(capture.m_NewOwner);
    isOurs ? Queue(events.m_ZoneDomination, team, capture.m_NewOwner)
           : QueueAboutEnemy(events.m_EnemyZoneDomination, team, capture.m_NewOwner);
  } else if (capture.m_NewOwnerZoneCount == m_AnnouncerManagerSettings->m_NumberOfZonesForHoarding) {
    AnnounceHoarding(capture);
  } else if (wasOurs && capture.m_PreviousOwnerLostLastZone) {
    Queue(events.m_LocalTeamLostAllZones, CustomizationUtilities::RetrieveTeamName(m_LocalTeamId), m_LocalTeamId);
  } else if (wasOurs || isOurs) {
    Queue(wasOurs ? events.m_ZoneLostByYourTeam : events.m_ZoneCapturedByYourTeam,
          capture.m_ControlZone->DisplayName());
  }
}

void AnnouncerManager::AnnounceHoarding(const GameModeDominationNewCaptureInfo& capture) {
  using enum AnnouncerSoundProperties;
  const std::string& zone = capture.m_ControlZone->DisplayName();
  if (capture.m_NewOwner == m_LocalTeamId)
    return Queue(m_AnnouncerSettings->m_LocalTeamIsHoardingZones, zone, m_LocalTeamId);
  const AnnouncerSoundProperties ifOurs = capture.m_PreviousOwnerLostLastZone ? Global : KeySound;
  Queue(m_AnnouncerSettings->m_EnemyTeamIsHoardingZones, zone, IsOurs(capture.m_PreviousOwner) ? ifOurs : NoSound,
        capture.m_NewOwner);
}

/// Always false for spectators, who have no team.
bool AnnouncerManager::IsOurs(uint8_t team) const {
  return team == m_LocalTeamId && team != GameModeScoreboard::NoTeam;
}

// Queue

void AnnouncerManager::Queue(const AnnouncerEvent& event, std::string_view key, int32_t teamId) {
  Queue(event, key, event.m_EventSoundProperty, teamId);
}

void AnnouncerManager::QueueAboutEnemy(const AnnouncerEvent& event, std::string_view key, uint8_t team) {
  const bool isSpectator = m_LocalTeamId == GameModeScoreboard::NoTeam;
  Queue(event, key, isSpectator ? AnnouncerSoundProperties::NoSound : event.m_EventSoundProperty, team);
}

void AnnouncerManager::Queue(const AnnouncerEvent& event, std::string_view key, AnnouncerSoundProperties property,
                             int32_t teamId) {
  Entry entry = m_QueueEventPool.GetFromPool();
  *entry = {&event, GetWorld().GetTime().Total(), std::string(key), 0, teamId, property};
  if (event.m_MustInteruptCurrentEvent) {
    Release(m_InterruptingEvent);
    m_InterruptingEvent = std::move(entry);
    return;
  }
  const auto priorityOf = [](const Entry& other) { return other->m_AnnouncerEvent->m_Priority; };
  m_PriorityQueue.insert(std::ranges::upper_bound(m_PriorityQueue, event.m_Priority, {}, priorityOf), std::move(entry));
  OnQueueUpdated.Raise(m_PriorityQueue);
}

void AnnouncerManager::Release(Entry& slot) {
  if (!slot) return;
  SoundEvent::Stop(slot->m_PlayingId, 0);
  m_QueueEventPool.ReturnToPool(std::move(slot));
}

void AnnouncerManager::OnUpdate(float) {
  if (m_InterruptingEvent) {
    m_pause.Stop();  // otherwise, the end of the pause would remove the new entry
    Release(m_EventPlaying);
    Play(std::move(m_InterruptingEvent));
  } else if (!m_EventPlaying) {
    PlayNext();
  } else if (m_ReadyToPlayTextEvent && m_ReadyToPlaySoundEvent) {
    m_ReadyToPlayTextEvent = m_ReadyToPlaySoundEvent = false;
    OnEventStopped.Raise(*m_EventPlaying, false);
    m_pause = Run(Pause());
  }
}

Routine AnnouncerManager::Pause() {
  co_await Seconds(m_AnnouncerManagerSettings->m_DelayBetweenAnnouncerEvents);
  Release(m_EventPlaying);
}

void AnnouncerManager::PlayNext() {
  while (!m_PriorityQueue.empty()) {
    Entry entry = std::move(m_PriorityQueue.front());
    m_PriorityQueue.erase(m_PriorityQueue.begin());
    OnQueueUpdated.Raise(m_PriorityQueue);
    const double age = GetWorld().GetTime().Total() - entry->m_TimeAdded;
    if (age < entry->m_AnnouncerEvent->m_TimeToLiveInQueue) return Play(std::move(entry));
    OnEventStopped.Raise(*entry, true);
    Release(entry);
  }
}

// Playback

void AnnouncerManager::Play(Entry entry) {
  m_EventPlaying = std::move(entry);
  OnEventPlaying.Raise(*m_EventPlaying);
  PlaySound();
  PlayText();
}

void AnnouncerManager::PlayText() {
  const AnnouncerEvent& event = *m_EventPlaying->m_AnnouncerEvent;
  m_ReadyToPlayTextEvent = !event.m_HasTextEvent;
  if (!event.m_HasTextEvent) return;
  Run(ShowText());
  EventsContainer::UI::FireGameModeStoryTextEventRequested(event.m_TextEvent, m_EventPlaying->m_TextTeamId);
}

/// Continues when the announcement is interrupted.
Routine AnnouncerManager::ShowText() {
  co_await Seconds(m_AnnouncerManagerSettings->m_MinimumTimeToDisplayTextEvent);
  m_ReadyToPlayTextEvent = true;
  EventsContainer::UI::FireGameModeStoryTextEventVisibilityChanged(false);
}

void AnnouncerManager::PlaySound() {
  QueueEvent& entry = *m_EventPlaying;
  if (const SoundEvent* sound = entry.m_AnnouncerEvent->SoundFor(entry.m_CurrentSoundProperty, entry.m_Key)) {
    entry.m_PlayingId = sound->Play(Tessaryn::Sound::EndOfEvent, Bind<&AnnouncerManager::OnSoundEnded>(this));
  }
  m_ReadyToPlaySoundEvent = entry.m_PlayingId == 0;
  if (entry.m_PlayingId && !SoundController::SoundEngine()->IsPlaying(entry.m_PlayingId)) {
    Run(WatchSound(entry.m_PlayingId));
  }
}

/// Ignores the end of a line that was interrupted.
void AnnouncerManager::OnSoundEnded(const Tessaryn::Sound::SoundCookie&, Tessaryn::Sound::CallbackType,
                                    const Tessaryn::Sound::CallbackInfo& info) {
  if (!m_EventPlaying || m_EventPlaying->m_PlayingId != info.m_playingID) return;
  m_EventPlaying->m_PlayingId = 0;
  m_ReadyToPlaySoundEvent = true;
}

/// Needed for sounds that the sound engine doesn't know, because it may never report their end.
Routine AnnouncerManager::WatchSound(uint32_t playingId) {
  co_await Seconds(5);
  if (!m_EventPlaying || m_EventPlaying->m_PlayingId != playingId) co_return;
  SoundEvent::Stop(playingId, 0);
  m_ReadyToPlaySoundEvent = true;
}

}  // namespace Zanter
