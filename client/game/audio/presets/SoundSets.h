// Assets that name sounds by their role. Any role may stay empty.
#pragma once
#include "client/game/audio/core/SoundHandles.h"
#include "client/game/audio/presets/AudioPreset.h"

namespace Zanter {

struct BaseSoundSet : Asset {};

struct GameSoundSet : BaseSoundSet {};

struct MenuSoundSet : BaseSoundSet {
  SoundEvent m_MenuConfirm, m_MenuCancel, m_MenuSelect, m_ProgressionAnimationStart, m_ProgressionAnimationFinished;
  static void Describe(Schema<MenuSoundSet>& schema);
};

struct MusicSoundSet : BaseSoundSet {
  SoundEvent m_MusicMenu;
  static void Describe(Schema<MusicSoundSet>& schema);
};

struct TransitionSoundSet : BaseSoundSet {
  SoundEvent m_EngineStart, m_EnterLoading, m_EnterMenu, m_EnterGame, m_EnterEndGame, m_EnterPauseMenu, m_ExitPauseMenu;
  static void Describe(Schema<TransitionSoundSet>& schema);
};

struct ScreenSoundSet : BaseSoundSet {
  SoundEvent m_ScreenOpen, m_ScreenClose;
  static void Describe(Schema<ScreenSoundSet>& schema);
};

struct SpawnDoorSoundSet : BaseSoundSet {
  SoundEvent m_DoorIdle;
  SoundEvent m_DoorUnlocked;  // for its own team only
  static void Describe(Schema<SpawnDoorSoundSet>& schema);
};

struct TriggerZoneSoundSet : BaseSoundSet {
  SoundEvent m_OnPickUp, m_OnSpawn, m_OnIdle;
  static void Describe(Schema<TriggerZoneSoundSet>& schema);
};

/// A sound for when so many seconds are left.
struct FloatSoundEventEntry {
  float m_Value = 0;
  SoundEvent m_SoundEvent;
  static void Describe(Schema<FloatSoundEventEntry>& schema);
};

/// Sounds for when a team is the first to lack only so many points.
struct ScoreLeftEvent {
  int32_t m_ScoreLeft = 0;
  SoundEvent m_SoundEventYourTeam, m_SoundEventOtherTeams;
  static void Describe(Schema<ScoreLeftEvent>& schema);
};

struct KeyForSoundEvent {
  std::string m_Key;
  SoundEvent m_SoundEvent;
  static void Describe(Schema<KeyForSoundEvent>& schema);
};

struct GameModeSoundSet : BaseSoundSet {
  SoundEvent m_MatchStarted, m_MatchVictory, m_MatchDefeat, m_MatchTied;
  SoundEvent m_TeamScoredPoints, m_EnemyTeamScoredPoints;
  SoundEvent m_EnteredLimbo, m_LeftLimbo;  // the player's wait for his respawn
  // From the zone's own emitter. Contested and Capturing are loops.
  SoundEvent m_ZoneCapturedByAllies, m_ZoneLost, m_ZoneCapturedNeutral;
  SoundEvent m_ZoneCaptureContested, m_ZoneCaptureStart, m_ZoneCapturing;
  SoundEvent m_ZoneDominationFeedback;
  Tessaryn::Sound::SoundRTPC m_ZoneCaptureProgress, m_ZoneCapturingPlayerCount;
  std::vector<FloatSoundEventEntry> m_SoundsDuringWarmupWithTimeRemaining, m_SoundsDuringGameWithTimeRemaining;
  std::vector<ScoreLeftEvent> m_SoundsForScoreRemaining;
  static void Describe(Schema<GameModeSoundSet>& schema);
};

/// For a screen that wants more than a ScreenSoundSet gives.
struct ScreenAudioPreset : Asset {
  MultiSoundEvent m_onOpenSounds, m_onCloseSounds;
  SoundEvent m_onBackButtonSound;

  void PlayOpenSound() const { m_onOpenSounds.Play(); }
  void PlayCloseSound() const { m_onCloseSounds.Play(); }
  void PlayBackSound() const { m_onBackButtonSound.Play(); }
  static void Describe(Schema<ScreenAudioPreset>& schema);
};

}  // namespace Zanter
