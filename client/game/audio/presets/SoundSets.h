// Assets that assign sounds to events of the game. Any sound may be left empty.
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
  SoundEvent m_DoorUnlocked;  // only played for the door's own team
  static void Describe(Schema<SpawnDoorSoundSet>& schema);
};

struct TriggerZoneSoundSet : BaseSoundSet {
  SoundEvent m_OnPickUp, m_OnSpawn, m_OnIdle;
  static void Describe(Schema<TriggerZoneSoundSet>& schema);
};

/// A sound that is played when this number of seconds is left.
struct FloatSoundEventEntry {
  float m_Value = 0;
  SoundEvent m_SoundEvent;
  static void Describe(Schema<FloatSoundEventEntry>& schema);
};

/// Sounds that are played when the first team needs only this many more points to win.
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
  SoundEvent m_EnteredLimbo, m_LeftLimbo;  // start and end of the time before the player's respawn
  // Played on the emitter of the zone. Capturing is a loop. Contested is only stopped by the next capture, so it must
  // end by itself. A capture also starts anew when all players leave the zone; ZoneCapturingPlayerCount is 0 then.
  SoundEvent m_ZoneCapturedByAllies, m_ZoneLost, m_ZoneCapturedNeutral;
  SoundEvent m_ZoneCaptureContested, m_ZoneCaptureStart, m_ZoneCapturing;
  SoundEvent m_ZoneDominationFeedback;
  Tessaryn::Sound::SoundRTPC m_ZoneCaptureProgress, m_ZoneCapturingPlayerCount;
  std::vector<FloatSoundEventEntry> m_SoundsDuringWarmupWithTimeRemaining, m_SoundsDuringGameWithTimeRemaining;
  std::vector<ScoreLeftEvent> m_SoundsForScoreRemaining;
  static void Describe(Schema<GameModeSoundSet>& schema);
};

/// Sounds for screens that need more than a ScreenSoundSet.
struct ScreenAudioPreset : Asset {
  MultiSoundEvent m_onOpenSounds, m_onCloseSounds;
  SoundEvent m_onBackButtonSound;

  void PlayOpenSound() const { m_onOpenSounds.Play(); }
  void PlayCloseSound() const { m_onCloseSounds.Play(); }
  void PlayBackSound() const { m_onBackButtonSound.Play(); }
  static void Describe(Schema<ScreenAudioPreset>& schema);
};

}  // namespace Zanter
