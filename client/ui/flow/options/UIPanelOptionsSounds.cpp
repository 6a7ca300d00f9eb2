#include "client/ui/flow/options/UIPanelOptionsSounds.h"

#include "engine/type/Schema.h"

namespace Zanter {

void UIPanelOptionsSounds::OnOpen() {
  using T = UIPanelOptionsSounds;
  UIPanelOptions::OnOpen();
  LoadValues();
  m_handlers.Add(
      {m_volumeMasterSlider, m_volumeAmbianceSlider, m_volumeMusicSlider, m_volumeVoiceSlider, m_volumeSFXSlider}, this,
      &T::SetVolume);
  m_handlers.Add({m_audioOutputDropdown}, this, &T::SetDropdown);
  m_handlers.Add({m_streamerModeToggle, m_subtitlesToggle}, this, &T::SetToggle);
  m_handlers.Add(m_audioResetOptionsButton, [this] { ResetAudioOptions(); });
}

std::array<std::pair<Ref<Slider>, GameOptionsParamInt*>, 5> UIPanelOptionsSounds::Volumes() const {
  GameOptionsConfig::Audio& audio = PlayerOptions().m_Audio;
  return {{{m_volumeMasterSlider, &audio.m_VolumeMain},
           {m_volumeAmbianceSlider, &audio.m_VolumeAmbiance},
           {m_volumeMusicSlider, &audio.m_VolumeMusic},
           {m_volumeVoiceSlider, &audio.m_VolumeVoice},
           {m_volumeSFXSlider, &audio.m_VolumeSFX}}};
}

void UIPanelOptionsSounds::LoadValues() {
  const GameOptionsConfig::Audio& audio = PlayerOptions().m_Audio;
  for (const auto& [slider, volume] : Volumes()) ShowVolume(*slider, *volume);
  m_audioOutputDropdown->Choose(audio.m_AudioOutput);
  m_streamerModeToggle->SetOn(audio.m_AudioStreamerMode != 0);
  m_subtitlesToggle->SetOn(audio.m_Subtitles != 0);
}

void UIPanelOptionsSounds::SetVolume(Slider& slider) {
  for (const auto& [control, volume] : Volumes()) {
    if (control == &slider) *volume = VolumeOf(slider);
  }
  if (&slider == m_volumeMusicSlider.Get() && slider.Value() > 0) m_streamerModeToggle->SetOn(false);
  m_writer.SaveAndApply(PlayerOptions().m_Audio);
}

void UIPanelOptionsSounds::SetDropdown(DropDown& list) {
  PlayerOptions().m_Audio.m_AudioOutput = list.Choice();
  m_writer.SaveAndApply(PlayerOptions().m_Audio);
}

void UIPanelOptionsSounds::SetToggle(Toggle& toggle) {
  GameOptionsConfig::Audio& audio = PlayerOptions().m_Audio;
  (&toggle == m_streamerModeToggle.Get() ? audio.m_AudioStreamerMode : audio.m_Subtitles) = int(toggle.IsOn());
  if (m_streamerModeToggle->IsOn()) m_volumeMusicSlider->SetValue(0);
  m_writer.SaveAndApply(audio);
}

void UIPanelOptionsSounds::ResetAudioOptions() {
  m_writer.Reset(PlayerOptions().m_Audio);
  LoadValues();
}

void UIPanelOptionsSounds::Describe(Schema<UIPanelOptionsSounds>& schema) {
  using T = UIPanelOptionsSounds;
  schema.Fields<&T::m_volumeMasterSlider, &T::m_volumeAmbianceSlider, &T::m_volumeMusicSlider, &T::m_volumeVoiceSlider,
                &T::m_volumeSFXSlider, &T::m_audioOutputDropdown, &T::m_streamerModeToggle, &T::m_subtitlesToggle,
                &T::m_audioResetOptionsButton>();
}

}  // namespace Zanter
