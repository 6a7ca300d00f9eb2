#include "engine/sound/SoundBank.h"

#include "engine/type/Types.h"

namespace Engine {

void SoundTake::Describe(Schema<SoundTake>& s) {
  s.Fields<&SoundTake::m_file, &SoundTake::m_length, &SoundTake::m_group, &SoundTake::m_value>();
}
void SoundMarker::Describe(Schema<SoundMarker>& s) { s.Fields<&SoundMarker::m_name, &SoundMarker::m_time>(); }
void SoundDefinition::Describe(Schema<SoundDefinition>& s) {
  using T = SoundDefinition;
  s.Fields<&T::m_name, &T::m_volume, &T::m_pitch, &T::m_maxDistance, &T::m_loops, &T::m_isDry, &T::m_maxInstances,
           &T::m_stops, &T::m_stopFadeMs, &T::m_parameters, &T::m_takes, &T::m_markers>();
}
void SoundBus::Describe(Schema<SoundBus>& s) {
  s.Fields<&SoundBus::m_name, &SoundBus::m_volume, &SoundBus::m_decay, &SoundBus::m_brightness, &SoundBus::m_delay>();
}
void SoundParameter::Describe(Schema<SoundParameter>& s) {
  s.Fields<&SoundParameter::m_name, &SoundParameter::m_value, &SoundParameter::m_volume, &SoundParameter::m_pitch,
           &SoundParameter::m_brightness>();
}
void SoundDefault::Describe(Schema<SoundDefault>& s) { s.Fields<&SoundDefault::m_group, &SoundDefault::m_value>(); }
void SoundBank::Describe(Schema<SoundBank>& s) {
  s.Fields<&SoundBank::m_isPackaged, &SoundBank::m_parameters, &SoundBank::m_defaults, &SoundBank::m_buses,
           &SoundBank::m_sounds>();
}

void AddSoundTypes(Types& types) { types.Module("Sound").Add<SoundBank>(); }

}  // namespace Engine
