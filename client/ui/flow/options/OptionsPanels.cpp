#include "client/ui/flow/options/OptionsPanels.h"

#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "client/ui/input/remapping/ZanterControlRemapping.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

// UIPanelOptions

void UIPanelOptions::OnOpen() {
  m_handlers.Clear();
  UIPanelBase::OnOpen();
  SelectFirstSelectable();
}

void UIPanelOptions::OnClose() {
  m_handlers.Clear();
  UIPanelBase::OnClose();
}

void UIPanelOptions::Describe(Schema<UIPanelOptions>& schema) { schema.Fields<&UIPanelOptions::m_tabTitleLocId>(); }

// Graphics

UIPanelOptionsGraphics::ResolutionComboBoxOptionData::ResolutionComboBoxOptionData(ScreenSize resolution)
    : OptionData{Format("{0} x {1}", resolution.m_width, resolution.m_height)}, Resolution(resolution) {}

void UIPanelOptionsGraphics::OnOpen() {
  using T = UIPanelOptionsGraphics;
  UIPanelOptions::OnOpen();
  PopulateDropdownOptions();
  if (std::exchange(m_initialLoad, false)) LoadCurrentValues();
  m_handlers.Add({m_graphicsDisplayModeDropdown, m_graphicsResolutionDropdown, m_graphicsQualityDropdown}, this,
                 &T::SetComboBox);
  m_handlers.Add({m_graphicsVSyncToggle}, this, &T::SetToggle);
  m_handlers.Add(m_graphicsResetOptionsButton, [this] { ResetGraphicsOptions(); });
  m_followWindow.Stop();
  m_followWindow = Run(FollowWindow());
}

Routine UIPanelOptionsGraphics::FollowWindow() {
  const Screen& screen = GetWorld().Get<Device>()->GetScreen();
  for (ScreenSize shown = screen.m_size; true; shown = screen.m_size) {
    while (screen.m_size == shown) co_await NextFrame();
    PlayerOptions().m_Graphics.SetGraphicsResolution(screen.m_size);
    SetResolutionDropdownOptions();
    m_graphicsResolutionDropdown->SetValue(m_currentResolutionIndex);
  }
}

void UIPanelOptionsGraphics::PopulateDropdownOptions() {
  SetResolutionDropdownOptions();
  SetQualityDropdownOptions();
}

int UIPanelOptionsGraphics::IndexOf(ScreenSize resolution) const {
  return int(std::ranges::find(m_resolutions, resolution, &ResolutionComboBoxOptionData::Resolution) -
             m_resolutions.begin());
}

void UIPanelOptionsGraphics::SetResolutionDropdownOptions() {
  const Screen& screen = GetWorld().Get<Device>()->GetScreen();
  const auto add = [this](ScreenSize size) {
    const int index = IndexOf(size);
    if (index == int(m_resolutions.size())) m_resolutions.emplace_back(size);
    return index;
  };
  m_resolutions.clear();
  for (const ScreenSize& size : screen.m_sizes) add(size);
  m_currentResolutionIndex = add(screen.m_size);
  m_graphicsResolutionDropdown->Options().assign(m_resolutions.begin(), m_resolutions.end());
  m_graphicsResolutionDropdown->RefreshComboBoxIndicator();
}

void UIPanelOptionsGraphics::SetQualityDropdownOptions() {
  SetEntries(*m_graphicsQualityDropdown, QualityLevelNames());
  // Displays the translated text of the current value.
  m_graphicsQualityDropdown->SetValue(m_graphicsQualityDropdown->Value());
}

void UIPanelOptionsGraphics::LoadCurrentValues() {
  using Graphics = GameOptionsConfig::Graphics;
  Graphics& graphics = PlayerOptions().m_Graphics;
  const Screen& screen = GetWorld().Get<Device>()->GetScreen();
  m_graphicsDisplayModeDropdown->SetValue(screen.m_fullScreen ? Graphics::FullScreen : Graphics::Windowed);
  m_graphicsResolutionDropdown->SetValue(m_currentResolutionIndex);
  m_graphicsQualityDropdown->SetValue(GetWorld().Get<GraphicsOptionsManager>()->QualityLevel());
  // Uses the stored option and not the screen's current rate, because menus run at half rate. That would overwrite the
  // player's choice for matches.
  m_graphicsVSyncToggle->SetOn(graphics.m_GraphicsVSync != Graphics::VsyncDisabled);

  graphics.m_GraphicsDisplayMode = m_graphicsDisplayModeDropdown->Value();
  graphics.SetGraphicsResolution(screen.m_size);
  graphics.m_GraphicsQuality = m_graphicsQualityDropdown->Value();
  graphics.Save();
}

void UIPanelOptionsGraphics::LoadDefaultValues() {
  const GameOptionsConfig::Graphics& graphics = PlayerOptions().m_Graphics;
  m_graphicsDisplayModeDropdown->SetValue(graphics.m_GraphicsDisplayMode);
  if (const int index = IndexOf(graphics.GraphicsResolution()); index < int(m_resolutions.size())) {
    m_graphicsResolutionDropdown->SetValue(m_currentResolutionIndex = index);
  }
  m_graphicsQualityDropdown->SetValue(graphics.m_GraphicsQuality);
  m_graphicsVSyncToggle->SetOn(graphics.m_GraphicsVSync != GameOptionsConfig::Graphics::VsyncDisabled);
}

void UIPanelOptionsGraphics::SetComboBox(ZanterComboBox& stepper) {
  GameOptionsConfig::Graphics& graphics = PlayerOptions().m_Graphics;
  const int index = stepper.Value();
  if (&stepper == m_graphicsDisplayModeDropdown.Get()) {
    graphics.m_GraphicsDisplayMode = index;
    const bool fillsScreen = index == GameOptionsConfig::Graphics::FullScreen && !graphics.resolutions().empty();
    if (fillsScreen) graphics.SetGraphicsResolution(graphics.resolutions().back());  // not the window's last size
  }
  if (&stepper == m_graphicsQualityDropdown.Get()) graphics.m_GraphicsQuality = index;
  if (&stepper == m_graphicsResolutionDropdown.Get() && size_t(index) < m_resolutions.size()) {
    graphics.SetGraphicsResolution(m_resolutions[size_t(index)].Resolution);
  }
  m_writer.SaveAndApply(graphics);
}

void UIPanelOptionsGraphics::SetToggle(Toggle& toggle) {
  GameOptionsConfig::Graphics& graphics = PlayerOptions().m_Graphics;
  const bool isSynced = graphics.m_GraphicsVSync != GameOptionsConfig::Graphics::VsyncDisabled;
  // The toggle was changed by a reset of the options, which keeps the stored frame rate.
  if (toggle.IsOn() == isSynced) return;
  graphics.m_GraphicsVSync = int(toggle.IsOn());
  m_writer.SaveAndApply(graphics);
}

void UIPanelOptionsGraphics::ResetGraphicsOptions() {
  m_writer.Reset(PlayerOptions().m_Graphics);
  LoadDefaultValues();
}

void UIPanelOptionsGraphics::Describe(Schema<UIPanelOptionsGraphics>& schema) {
  using T = UIPanelOptionsGraphics;
  schema.Fields<&T::m_graphicsDisplayModeDropdown, &T::m_graphicsResolutionDropdown, &T::m_graphicsQualityDropdown,
                &T::m_graphicsVSyncToggle, &T::m_graphicsResetOptionsButton>();
}

// Sounds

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

std::array<std::pair<Slider*, GameOptionsParamInt*>, 5> UIPanelOptionsSounds::Volumes() const {
  GameOptionsConfig::Audio& audio = PlayerOptions().m_Audio;
  return {{{m_volumeMasterSlider.Get(), &audio.m_VolumeMain},
           {m_volumeAmbianceSlider.Get(), &audio.m_VolumeAmbiance},
           {m_volumeMusicSlider.Get(), &audio.m_VolumeMusic},
           {m_volumeVoiceSlider.Get(), &audio.m_VolumeVoice},
           {m_volumeSFXSlider.Get(), &audio.m_VolumeSFX}}};
}

void UIPanelOptionsSounds::LoadValues() {
  const GameOptionsConfig::Audio& audio = PlayerOptions().m_Audio;
  for (const auto& [slider, volume] : Volumes()) ShowVolume(*slider, *volume);
  m_audioOutputDropdown->Choose(audio.m_AudioOutput);
  m_streamerModeToggle->SetOn(audio.m_AudioStreamerMode != 0);
  m_subtitlesToggle->SetOn(audio.m_Subtitles != 0);
}

void UIPanelOptionsSounds::SetVolume(Slider& slider) {
  for (const auto& [own, volume] : Volumes()) {
    if (own == &slider) *volume = VolumeOf(slider);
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

// Gameplay

void UIPanelOptionsGameplay::OnOpen() {
  using T = UIPanelOptionsGameplay;
  constexpr float LeastSensitivity = 0.5f, MostSensitivity = 2;
  UIPanelOptions::OnOpen();
  for (const Ref<Slider>& slider : {m_xsensitivitySlider, m_ysensitivitySlider}) {
    slider->SetRange(LeastSensitivity, MostSensitivity);  // must be set first, because SetValue clamps to the range
  }
  LoadValues();
  m_handlers.Add({m_aimModeDropdown}, this, &T::SetComboBox);
  m_handlers.Add({m_aimSnapElasticitySlider, m_xsensitivitySlider, m_ysensitivitySlider}, this, &T::SetSlider);
  m_handlers.Add(m_resetButton, [this] { ResetGameplayOptions(); });
  m_handlers.Add({m_invertAxisToggle}, this, &T::SetToggle);
}

std::array<std::pair<Slider*, GameOptionsParamFloat*>, 3> UIPanelOptionsGameplay::Sliders() const {
  GameOptionsConfig::Gameplay& gameplay = PlayerOptions().m_Gameplay;
  return {{{m_aimSnapElasticitySlider.Get(), &gameplay.m_AimSnapElasticity},
           {m_xsensitivitySlider.Get(), &gameplay.m_XSensitivity},
           {m_ysensitivitySlider.Get(), &gameplay.m_YSensitivity}}};
}

void UIPanelOptionsGameplay::LoadValues() {
  const GameOptionsConfig::Gameplay& gameplay = PlayerOptions().m_Gameplay;
  m_aimModeDropdown->SetValue(gameplay.m_AimMode);
  for (const auto& [slider, option] : Sliders()) slider->SetValue(*option);
  m_invertAxisToggle->SetOn(gameplay.m_InvertAxis != 0);
  m_aimSnapElasticityObject->SetActive(gameplay.m_AimMode != 0);
}

void UIPanelOptionsGameplay::SetComboBox(ZanterComboBox& stepper) {
  PlayerOptions().m_Gameplay.m_AimMode = stepper.Value();
  m_aimSnapElasticityObject->SetActive(stepper.Value() != 0);
  m_writer.SaveAndApply(PlayerOptions().m_Gameplay);
}

void UIPanelOptionsGameplay::SetSlider(Slider& slider) {
  for (const auto& [own, option] : Sliders()) {
    if (own == &slider) *option = slider.Value();
  }
  m_writer.SaveAndApply(PlayerOptions().m_Gameplay);
}

void UIPanelOptionsGameplay::SetToggle(Toggle& toggle) {
  PlayerOptions().m_Gameplay.m_InvertAxis = int(toggle.IsOn());
  m_writer.SaveAndApply(PlayerOptions().m_Gameplay);
}

void UIPanelOptionsGameplay::ResetGameplayOptions() {
  m_writer.Reset(PlayerOptions().m_Gameplay);
  LoadValues();
}

void UIPanelOptionsGameplay::Describe(Schema<UIPanelOptionsGameplay>& schema) {
  using T = UIPanelOptionsGameplay;
  schema.Fields<&T::m_aimModeDropdown, &T::m_aimSnapElasticitySlider, &T::m_xsensitivitySlider,
                &T::m_ysensitivitySlider, &T::m_aimSnapElasticityObject, &T::m_invertAxisToggle, &T::m_resetButton>();
}

// Controls

void UIPanelOptionsControls::RegisterEvents() {
  m_controlRemapping->m_mapped.Add(Bind(this, [this] { m_writer.WriteSoon(); }));
}

void UIPanelOptionsControls::OnOpen() {
  UIPanelOptions::OnOpen();
  m_controlRemapping->Initialize();
  m_controlRemapping->SetFirstSelectable();
  m_handlers.Add(m_resetButton, [this] { ResetControls(); });
}

void UIPanelOptionsControls::ResetControls() {
  m_writer.Reset(PlayerOptions().m_Controls);
  m_controlRemapping->UpdateMappings();
}

void UIPanelOptionsControls::Describe(Schema<UIPanelOptionsControls>& schema) {
  schema.Fields<&UIPanelOptionsControls::m_controlRemapping, &UIPanelOptionsControls::m_resetButton>();
}

}  // namespace Zanter
