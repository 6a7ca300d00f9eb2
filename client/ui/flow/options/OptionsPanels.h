#pragma once
#include "client/ui/flow/options/OptionsTools.h"
#include "client/ui/flow/screens/Panels.h"

namespace Zanter {
class ZanterControlRemapping;

/// A page of options. Its controls show the stored values, and each change is saved and applied at once. They have
/// handlers only while the page is open, and get them after the values are shown, so that opening writes nothing.
class UIPanelOptions : public UIPanelBase {
public:
  int32_t NameLocalizationId() const { return m_tabTitleLocId; }
  /// Overrides call this first.
  void OnOpen() override;
  void OnClose() override;

  static void Describe(Schema<UIPanelOptions>& schema);

protected:
  ControlHandlers m_handlers;
  OptionsWriter m_writer;

private:
  void OnPanelAwaked(ZanterBehaviourRegister&) override {}
  void OnDestroyingPanel() override {}

  int32_t m_tabTitleLocId = -1;
};

class UIPanelOptionsGraphics : public UIPanelOptions {
public:
  /// An entry of the stepper of resolutions.
  struct ResolutionComboBoxOptionData : ZanterComboBox::OptionData {
    explicit ResolutionComboBoxOptionData(ScreenSize resolution);
    ScreenSize Resolution;
  };

  void OnOpen() override;

  static void Describe(Schema<UIPanelOptionsGraphics>& schema);

private:
  void PopulateDropdownOptions();
  void SetResolutionDropdownOptions();
  void SetQualityDropdownOptions();
  /// The window may have been changed by other means than the options: they take over how it is.
  void LoadCurrentValues();
  void LoadDefaultValues();
  void SetComboBox(ZanterComboBox& stepper);
  void SetToggle(Toggle& toggle);
  void ResetGraphicsOptions();
  /// The number of entries when there is no such one.
  int IndexOf(ScreenSize resolution) const;

  Ref<ZanterComboBox> m_graphicsDisplayModeDropdown, m_graphicsResolutionDropdown, m_graphicsQualityDropdown;
  Ref<Toggle> m_graphicsVSyncToggle;
  Ref<Button> m_graphicsResetOptionsButton;
  std::vector<ResolutionComboBoxOptionData> m_resolutions;
  int m_currentResolutionIndex = 0;
  bool m_initialLoad = true;
};

/// Streamer mode and music exclude each other.
class UIPanelOptionsSounds : public UIPanelOptions {
public:
  void OnOpen() override;

  static void Describe(Schema<UIPanelOptionsSounds>& schema);

private:
  std::array<std::pair<Slider*, GameOptionsParamInt*>, 5> Volumes() const;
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

class UIPanelOptionsGameplay : public UIPanelOptions {
public:
  void OnOpen() override;

  static void Describe(Schema<UIPanelOptionsGameplay>& schema);

private:
  std::array<std::pair<Slider*, GameOptionsParamFloat*>, 3> Sliders() const;
  void LoadValues();
  void SetComboBox(ZanterComboBox& stepper);
  void SetSlider(Slider& slider);
  void SetToggle(Toggle& toggle);
  void ResetGameplayOptions();

  Ref<ZanterComboBox> m_aimModeDropdown;
  Ref<Slider> m_aimSnapElasticitySlider, m_xsensitivitySlider, m_ysensitivitySlider;
  Ref<Node> m_aimSnapElasticityObject;
  Ref<Toggle> m_invertAxisToggle;
  Ref<Button> m_resetButton;
};

/// Which keys and buttons do what.
class UIPanelOptionsControls : public UIPanelOptions {
public:
  void OnOpen() override;

  static void Describe(Schema<UIPanelOptionsControls>& schema);

private:
  void RegisterEvents() override;
  void ResetControls();

  Ref<ZanterControlRemapping> m_controlRemapping;
  Ref<Button> m_resetButton;
};

/// All that it shows stands in its template.
class UIPanelOptionsControlsHelp : public UIPanelOptions {};

}  // namespace Zanter
