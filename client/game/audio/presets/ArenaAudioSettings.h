#pragma once
#include "client/game/audio/core/SoundHandles.h"
#include "client/game/audio/presets/AudioPreset.h"

namespace Zanter {

struct AnnouncerSettings;

/// A table with sounds for each arena. Accepted in files, but not used: arenas have their sounds in their scenes.
class ArenaAudioSettings : public Asset {
public:
  /// Loops, and single sounds that are played at random times and positions around the listener.
  struct EnvironmentAudio {
    MultiSoundEvent m_AmbiancesLoop;
    int32_t m_EmittersPoolSize = 0;
    float m_IntervalMin = 0, m_IntervalMax = 0;  // seconds
    Ref<WeightedSoundEventCollection> m_Collection;
    float m_MinDistance = 0, m_MaxDistance = 0, m_MinHeight = 0, m_MaxHeight = 0;  // metres
    static void Describe(Schema<EnvironmentAudio>& schema);
  };
  struct ArenaMusics {
    SoundEvent m_StartIntroMusic, m_StopIntroMusic;
    std::vector<Tessaryn::Sound::SoundSwitch> m_GoalMusicSwitch;
    SoundEvent m_StartGoalMusic, m_StopGoalMusic;
    SoundEvent m_StartVictoryScreenMusic, m_StopVictoryScreenMusic;
    SoundEvent m_StartProgressionScreenMusic, m_StopProgressionScreenMusic;
    static void Describe(Schema<ArenaMusics>& schema);
  };
  struct ArenaAudio {
    std::string m_UniqueId, m_ArenaName;
    Ref<AnnouncerSettings> m_ArenaAnnouncerSettings;
    Tessaryn::Sound::SoundAux m_ArenaReverb;
    EnvironmentAudio m_ArenaEnvironmentAudio;
    ArenaMusics m_ArenaMusic;
    static void Describe(Schema<ArenaAudio>& schema);
  };
  std::vector<ArenaAudio> m_AnnouncerPerArenas;

  // These return the values of the first entry with exactly this name, or empty ones if there is none.
  Ref<AnnouncerSettings> GetArenaAnnouncer(std::string_view name) const { return Find(name).m_ArenaAnnouncerSettings; }
  Tessaryn::Sound::SoundAux GetArenaReverb(std::string_view name) const { return Find(name).m_ArenaReverb; }
  EnvironmentAudio GetArenaEnvironmentAudio(std::string_view name) const { return Find(name).m_ArenaEnvironmentAudio; }
  ArenaMusics GetArenaMusic(std::string_view name) const { return Find(name).m_ArenaMusic; }

  static void Describe(Schema<ArenaAudioSettings>& schema);

private:
  const ArenaAudio& Find(std::string_view arenaName) const;
};

}  // namespace Zanter
