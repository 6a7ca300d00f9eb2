#include "client/game/pawn/animation/AnimationEventPresets.h"

#include "engine/type/Schema.h"

namespace Zanter {

void AnimationEventVFXSequencePreset::WhenLoaded() {
  m_EventVFXPresets = {m_EventVFXPresetIntro, m_EventVFXPresetLoop, m_EventVFXPresetOutro};
}

void AnimationEventPresetBase::Describe(Schema<AnimationEventPresetBase>& schema) {
  using T = AnimationEventPresetBase;
  schema.Fields<&T::m_IsStoppable, &T::m_Cooldown, &T::m_EventVFXPresets>();
}

void AnimationEventAudioPreset::Describe(Schema<AnimationEventAudioPreset>& schema) {
  schema.Fields<&AnimationEventAudioPreset::m_AudioPreset>();
}

void AnimationEventVFXPreset::Describe(Schema<AnimationEventVFXPreset>& schema) {
  schema.Fields<&AnimationEventVFXPreset::m_EventVFXPreset>();
}

void AnimationEventVFXSequencePreset::Describe(Schema<AnimationEventVFXSequencePreset>& schema) {
  using T = AnimationEventVFXSequencePreset;
  schema.Fields<&T::m_UseIntro, &T::m_EventVFXPresetIntro, &T::m_EventVFXPresetLoop, &T::m_UseOutro,
                &T::m_EventVFXPresetOutro>();
}

void AnimationEventVFXPresetOverride::Describe(Schema<AnimationEventVFXPresetOverride>& schema) {
  using T = AnimationEventVFXPresetOverride;
  schema.Fields<&T::m_EventVFXPresetOverride, &T::m_EventVFXPresetBase>();
}

void AnimationCharacterSettings::Describe(Schema<AnimationCharacterSettings>& schema) {
  schema.Fields<&AnimationCharacterSettings::m_CharName, &AnimationCharacterSettings::m_Path>();
}

}  // namespace Zanter
