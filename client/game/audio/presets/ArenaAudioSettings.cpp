#include "client/game/audio/presets/ArenaAudioSettings.h"

#include "engine/type/Schema.h"

namespace Zanter {

void ArenaAudioSettings::EnvironmentAudio::Describe(Schema<EnvironmentAudio>& schema) {
  using T = EnvironmentAudio;
  schema.Fields<&T::m_AmbiancesLoop, &T::m_EmittersPoolSize, &T::m_IntervalMin, &T::m_IntervalMax, &T::m_MinDistance,
                &T::m_MaxDistance, &T::m_MinHeight, &T::m_MaxHeight>();
  schema.Optional<&T::m_Collection>();
}

void ArenaAudioSettings::ArenaMusics::Describe(Schema<ArenaMusics>& schema) {
  using T = ArenaMusics;
  schema.Fields<&T::m_StartIntroMusic, &T::m_StopIntroMusic, &T::m_GoalMusicSwitch, &T::m_StartGoalMusic,
                &T::m_StopGoalMusic, &T::m_StartVictoryScreenMusic, &T::m_StopVictoryScreenMusic,
                &T::m_StartProgressionScreenMusic, &T::m_StopProgressionScreenMusic>();
}

void ArenaAudioSettings::ArenaAudio::Describe(Schema<ArenaAudio>& schema) {
  using T = ArenaAudio;
  schema.Fields<&T::m_UniqueId, &T::m_ArenaName, &T::m_ArenaReverb, &T::m_ArenaEnvironmentAudio, &T::m_ArenaMusic>();
  schema.Optional<&T::m_ArenaAnnouncerSettings>();
}

void ArenaAudioSettings::Describe(Schema<ArenaAudioSettings>& schema) {
  schema.Fields<&ArenaAudioSettings::m_AnnouncerPerArenas>();
}

const ArenaAudioSettings::ArenaAudio& ArenaAudioSettings::Find(std::string_view arenaName) const {
  static const ArenaAudio s_none;
  const auto found = std::ranges::find(m_AnnouncerPerArenas, arenaName, &ArenaAudio::m_ArenaName);
  return found == m_AnnouncerPerArenas.end() ? s_none : *found;
}

}  // namespace Zanter
