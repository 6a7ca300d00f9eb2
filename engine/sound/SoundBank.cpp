#include "engine/sound/SoundBank.h"

#include "engine/type/Types.h"

namespace Engine {

void SoundTake::Describe(Schema<SoundTake>& s) {
  s.Fields<&SoundTake::m_file, &SoundTake::m_length, &SoundTake::m_group, &SoundTake::m_value>();
}
void SoundMarker::Describe(Schema<SoundMarker>& s) { s.Fields<&SoundMarker::m_name, &SoundMarker::m_time>(); }
void SoundEvent::Describe(Schema<SoundEvent>& s) {
  s.Fields<&SoundEvent::m_name, &SoundEvent::m_volume, &SoundEvent::m_pitch, &SoundEvent::m_reach, &SoundEvent::m_loops,
           &SoundEvent::m_parameters, &SoundEvent::m_takes, &SoundEvent::m_markers>();
}
void SoundParameter::Describe(Schema<SoundParameter>& s) {
  s.Fields<&SoundParameter::m_name, &SoundParameter::m_value, &SoundParameter::m_volume, &SoundParameter::m_pitch>();
}
void SoundBank::Describe(Schema<SoundBank>& s) { s.Fields<&SoundBank::m_parameters, &SoundBank::m_sounds>(); }

void AddSoundTypes(Types& types) { types.Module("Sound").Add<SoundBank>(); }

}  // namespace Engine
