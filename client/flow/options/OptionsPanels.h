#pragma once
#include "client/flow/screens/Panels.h"
#include "client/startup/config/GameOptionsConfig.h"
#include "engine/world/Routine.h"

#include <functional>

namespace Engine {
class Button;
class Slider;
class Toggle;
}  // namespace Engine

namespace Zanter {
class ZanterComboBox;
class ZanterControlRemapping;

/// A page of options. It keeps no copy: its controls show the stored values, and each change is saved and applied at
/// once.
class UIPanelOptions : public UIPanelBase {
public:
  int32_t NameLocalizationId() const { return m_tabTitleLocId; }
  void OnOpen() override;

  static void Describe(Schema<UIPanelOptions>& schema);

protected:
  static GameOptionsConfig& Options();

  /// Called at the first opening, when all controls have woken.
  virtual void LinkControls() {}
  /// Overrides fill their lists first, and call the base last.
  virtual void LoadValues();
  /// Shows the stored values without writing them.
  void Reload();
  /// Writes the file once the player has paused, not for each step of a slider.
  void WriteSoon();

  /// `changed` runs when the player changes the control. Then the group is saved and applied, and the page shown anew.
  template <class T, class F> void OnChange(Event<T>& event, GameOptionsGroup& group, F changed);
  void Link(Ref<Slider> slider, GameOptionsGroup& group, GameOptionsParamFloat& option);
  void Link(Ref<Toggle> toggle, GameOptionsGroup& group, GameOptionsParamInt& option);
  void Link(Ref<ZanterComboBox> box, GameOptionsGroup& group, GameOptionsParamInt& option);
  void LinkReset(Button& button, GameOptionsGroup& group);

  std::vector<std::function<void()>> m_loaders;  // each shows one option

private:
  void OnPanelAwaked(ZanterBehaviourRegister&) override {}
  void OnDestroyingPanel() override {}

  int32_t m_tabTitleLocId = -1;
  Running m_write;
  bool m_isLinked = false, m_isLoading = false;
};

class UIPanelOptionsGraphics : public UIPanelOptions {
public:
  static void Describe(Schema<UIPanelOptionsGraphics>& schema);

private:
  void LinkControls() override;
  void LoadValues() override;
  /// The window may have been changed by other means than the options.
  void LoadCurrentValues();
  void SetResolutionDropdownOptions();

  Ref<ZanterComboBox> m_graphicsDisplayModeDropdown, m_graphicsResolutionDropdown, m_graphicsQualityDropdown;
  Ref<ZanterComboBox> m_VsyncDropDown;
  Ref<Toggle> m_MotionBlurToggle;
  Ref<Button> m_graphicsResetOptionsButton;
  std::vector<ScreenSize> m_resolutions;
};

/// Streamer mode and music exclude each other.
class UIPanelOptionsSounds : public UIPanelOptions {
public:
  static void Describe(Schema<UIPanelOptionsSounds>& schema);

private:
  void LinkControls() override;
  void LinkVolume(Ref<Slider> slider, GameOptionsParamInt& volume);

  Ref<Slider> m_volumeMasterSlider, m_volumeAmbianceSlider, m_volumeMusicSlider, m_volumeVoiceSlider, m_volumeSFXSlider;
  Ref<Toggle> m_streamerModeToggle, m_subtitlesToggle;
  Ref<Button> m_audioResetOptionsButton;
};

class UIPanelOptionsGameplay : public UIPanelOptions {
public:
  static void Describe(Schema<UIPanelOptionsGameplay>& schema);

private:
  void LinkControls() override;
  void LoadValues() override;
  void SetLanguageOption();
  static void SetLanguage(int index);

  Ref<ZanterComboBox> m_LanguageSelectionDropDown, m_aimModeDropdown;
  Ref<Slider> m_aimSnapElasticitySlider, m_xsensitivitySlider, m_ysensitivitySlider;
  Ref<Node> m_aimSnapElasticityObject;
  Ref<Toggle> m_invertAxisToggle;
  Ref<Button> m_resetButton;
};

class UIPanelOptionsControls : public UIPanelOptions {
public:
  void OnOpen() override;

  static void Describe(Schema<UIPanelOptionsControls>& schema);

private:
  void LinkControls() override;
  void LoadValues() override;

  Ref<ZanterControlRemapping> m_controlRemapping;
  Ref<Button> m_resetButton;
};

}  // namespace Zanter
