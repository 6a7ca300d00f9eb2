#pragma once
#include "client/ui/flow/options/UIPanelOptions.h"

namespace Zanter {

/// Options for sound. Streamer mode and music can't be on at the same time.
class UIPanelOptionsSounds : public UIPanelOptions {
public:
  void OnOpen() override;

  static void Describe(Schema<UIPanelOptionsSounds>& schema);

private:
  std::array<std::pair<Ref<Slider>, GameOptionsParamInt*>, 5> Volumes() const;
  void LoadValues();
  void SetVolume(Slider& slider);
  void SetDropdown(DropDown& list);
  void SetToggle(Toggle& toggle);
  void ResetAudioOptions();

  Ref<Slider> m_volumeMasterSlider, m_volumeAmbianceSlider, m_volumeMusicSlider, m_volumeVoiceSlider, m_volumeSFXSlider;
  Ref<DropDown> m_audioOutputDropdown;
  Ref<Toggle> m_streamerModeToggle, m_subtitlesToggle;
  Ref<Button> m_audioResetOptionsButton;
};

}  // namespace Zanter
