#include "client/game/audio/presets/SoundSets.h"

#include "engine/type/Schema.h"

namespace Zanter {

void MenuSoundSet::Describe(Schema<MenuSoundSet>& schema) {
  using T = MenuSoundSet;
  schema.Fields<&T::m_MenuConfirm, &T::m_MenuCancel, &T::m_MenuSelect, &T::m_ProgressionAnimationStart,
                &T::m_ProgressionAnimationFinished>();
}

void MusicSoundSet::Describe(Schema<MusicSoundSet>& schema) { schema.Fields<&MusicSoundSet::m_MusicMenu>(); }

void TransitionSoundSet::Describe(Schema<TransitionSoundSet>& schema) {
  using T = TransitionSoundSet;
  schema.Fields<&T::m_EngineStart, &T::m_EnterLoading, &T::m_EnterMenu, &T::m_EnterGame, &T::m_EnterEndGame,
                &T::m_EnterPauseMenu, &T::m_ExitPauseMenu>();
}

void ScreenSoundSet::Describe(Schema<ScreenSoundSet>& schema) {
  schema.Fields<&ScreenSoundSet::m_ScreenOpen, &ScreenSoundSet::m_ScreenClose>();
}

void SpawnDoorSoundSet::Describe(Schema<SpawnDoorSoundSet>& schema) {
  schema.Fields<&SpawnDoorSoundSet::m_DoorIdle, &SpawnDoorSoundSet::m_DoorUnlocked>();
}

void TriggerZoneSoundSet::Describe(Schema<TriggerZoneSoundSet>& schema) {
  using T = TriggerZoneSoundSet;
  schema.Fields<&T::m_OnPickUp, &T::m_OnSpawn, &T::m_OnIdle>();
}

void FloatSoundEventEntry::Describe(Schema<FloatSoundEventEntry>& schema) {
  schema.Fields<&FloatSoundEventEntry::m_Value, &FloatSoundEventEntry::m_SoundEvent>();
}

void ScoreLeftEvent::Describe(Schema<ScoreLeftEvent>& schema) {
  using T = ScoreLeftEvent;
  schema.Fields<&T::m_ScoreLeft, &T::m_SoundEventYourTeam, &T::m_SoundEventOtherTeams>();
}

void KeyForSoundEvent::Describe(Schema<KeyForSoundEvent>& schema) {
  schema.Fields<&KeyForSoundEvent::m_Key, &KeyForSoundEvent::m_SoundEvent>();
}

void GameModeSoundSet::Describe(Schema<GameModeSoundSet>& schema) {
  using T = GameModeSoundSet;
  schema.Fields<&T::m_MatchStarted, &T::m_MatchVictory, &T::m_MatchDefeat, &T::m_MatchTied, &T::m_TeamScoredPoints,
                &T::m_EnemyTeamScoredPoints, &T::m_EnteredLimbo, &T::m_LeftLimbo, &T::m_ZoneCapturedByAllies,
                &T::m_ZoneLost, &T::m_ZoneCapturedNeutral, &T::m_ZoneCaptureContested, &T::m_ZoneCaptureStart,
                &T::m_ZoneCapturing, &T::m_ZoneDominationFeedback, &T::m_ZoneCaptureProgress,
                &T::m_ZoneCapturingPlayerCount, &T::m_SoundsDuringWarmupWithTimeRemaining,
                &T::m_SoundsDuringGameWithTimeRemaining, &T::m_SoundsForScoreRemaining>();
}

void ScreenAudioPreset::Describe(Schema<ScreenAudioPreset>& schema) {
  using T = ScreenAudioPreset;
  schema.Fields<&T::m_onOpenSounds, &T::m_onCloseSounds, &T::m_onBackButtonSound>();
}

}  // namespace Zanter
