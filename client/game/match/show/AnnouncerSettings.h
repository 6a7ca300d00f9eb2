#pragma once
#include "client/game/audio/presets/SoundSets.h"
#include "shared/hud/GameModeStoryTextEvent.h"

namespace Zanter {

/// Which sound an announcer event plays: always the same one (Global), the one that belongs to the entry's key
/// (KeySound), or none (the last two).
enum class AnnouncerSoundProperties : int32_t { Global, KeySound, NoSound, Alternating };

/// The sound and the text for one kind of moment in a match.
struct AnnouncerEvent {
  std::string m_Name;
  bool m_MustInteruptCurrentEvent = false;  // skips the queue and stops the event that is playing
  int32_t m_Priority = 50;                  // lower values play first
  float m_TimeToLiveInQueue = 5;            // seconds; the event is dropped if it has waited longer
  AnnouncerSoundProperties m_EventSoundProperty = AnnouncerSoundProperties::Global;
  SoundEvent m_GlobalSoundEvent;
  std::vector<KeyForSoundEvent> m_KeySoundEvents;
  bool m_HasTextEvent = false;
  GameModeStoryTextEvent m_TextEvent;

  /// Returns null if there is no sound to play.
  const SoundEvent* SoundFor(AnnouncerSoundProperties property, std::string_view key) const;
  /// Resets everything except the sound property.
  void Reset() { *this = {.m_EventSoundProperty = m_EventSoundProperty}; }

  static void Describe(Schema<AnnouncerEvent>& schema);
};

struct AnnouncerSettings : Asset {
  AnnouncerEvent m_LastMinuteWarning, m_MapIntroduction, m_MatchStartCountdown;
  AnnouncerEvent m_TeamAlmostLost, m_TeamAlmostWin, m_TeamWins, m_LocalTeamAhead, m_EnemyAhead;
  AnnouncerEvent m_ZoneCapturedByYourTeam, m_ZoneLostByYourTeam, m_ZoneDomination, m_EnemyZoneDomination;
  AnnouncerEvent m_LocalTeamLostAllZones, m_LocalTeamIsHoardingZones, m_EnemyTeamIsHoardingZones;

  void Reset();

  static void Describe(Schema<AnnouncerSettings>& schema);
};

/// Limits that decide when the announcer speaks. Times are in seconds.
struct AnnouncerManagerSettings : Asset {
  float m_TimeToFireCountdownBeforeMatch = 5;
  int32_t m_AlmostWinPointsToReachVictory = 10;
  float m_DelayBetweenAnnouncerEvents = 1;
  float m_MinimumTimeToDisplayTextEvent = 4;
  int32_t m_TeamAheadScoreDifference = 20;  // the lead must be greater than this to be announced
  int32_t m_NumberOfZonesForHoarding = 3;

  static void Describe(Schema<AnnouncerManagerSettings>& schema);
};

}  // namespace Zanter
