#pragma once
#include "client/game/audio/presets/SoundSets.h"
#include "shared/hud/GameModeStoryTextEvent.h"

namespace Zanter {

/// Which sound of an announcer event plays: its one sound, that of the entry's key, or none (the last two).
enum class AnnouncerSoundProperties : int32_t { Global, KeySound, NoSound, Alternating };

/// What is said and shown at one moment of a match.
struct AnnouncerEvent {
  std::string m_Name;
  bool m_MustInteruptCurrentEvent = false;  // it doesn't queue, but cuts short whatever plays
  int32_t m_Priority = 50;                  // lower ones play first
  float m_TimeToLiveInQueue = 5;            // seconds; after waiting so long it is no news any more
  AnnouncerSoundProperties m_EventSoundProperty = AnnouncerSoundProperties::Global;
  SoundEvent m_GlobalSoundEvent;
  std::vector<KeyForSoundEvent> m_KeySoundEvents;
  bool m_HasTextEvent = false;
  GameModeStoryTextEvent m_TextEvent;

  /// None when there is nothing to play.
  const SoundEvent* SoundFor(AnnouncerSoundProperties property, std::string_view key) const;
  /// All but the sound property.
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

/// When the announcer speaks. Times are seconds.
struct AnnouncerManagerSettings : Asset {
  float m_TimeToFireCountdownBeforeMatch = 5;
  int32_t m_AlmostWinPointsToReachVictory = 10;
  float m_DelayBetweenAnnouncerEvents = 1;
  float m_MinimumTimeToDisplayTextEvent = 4;
  int32_t m_TeamAheadScoreDifference = 20;  // a lead of more than this is announced
  int32_t m_NumberOfZonesForHoarding = 3;

  static void Describe(Schema<AnnouncerManagerSettings>& schema);
};

}  // namespace Zanter
