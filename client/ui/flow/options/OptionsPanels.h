#pragma once
#include "client/ui/flow/options/OptionsTools.h"
#include "client/ui/flow/screens/Panels.h"

namespace Zanter {
class ZanterControlRemapping;

/// Base class of a page of options. Its controls display the stored values, and each change is applied and saved
/// immediately. The handlers of the controls are added after the values are displayed and removed when the page closes,
/// so that opening a page saves nothing.
class UIPanelOptions : public UIPanelBase {
public:
  int32_t NameLocalizationId() const { return m_tabTitleLocId; }
  /// Overrides must call the base class first.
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
  /// Entry in the list of resolutions.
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
  /// Reads the current state of the window into the options, because the window may have been changed by other means.
  void LoadCurrentValues();
  void LoadDefaultValues();
  void SetComboBox(ZanterComboBox& stepper);
  void SetToggle(Toggle& toggle);
  void ResetGraphicsOptions();
  /// Shows and stores the size that the player gives the window by its edge while the page is open.
  Routine FollowWindow();
  /// Returns the number of entries if the resolution isn't found.
  int IndexOf(ScreenSize resolution) const;

  Ref<ZanterComboBox> m_graphicsDisplayModeDropdown, m_graphicsResolutionDropdown, m_graphicsQualityDropdown;
  Ref<Toggle> m_graphicsVSyncToggle;
  Ref<Button> m_graphicsResetOptionsButton;
  std::vector<ResolutionComboBoxOptionData> m_resolutions;
  int m_currentResolutionIndex = 0;
  bool m_initialLoad = true;
  Running m_followWindow;
};

/// Options for sound. Streamer mode and music can't be on at the same time.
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

/// Lets the player change the key and button bindings.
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

/// Shows a help page about the controls. Its whole content is in the template.
class UIPanelOptionsControlsHelp : public UIPanelOptions {};

}  // namespace Zanter
