#pragma once
#include "client/ui/flow/options/GameInputBlock.h"
#include "client/ui/flow/options/OptionsTools.h"
#include "client/ui/flow/screens/BaseScreen.h"

#include <map>

namespace Zanter {

/// Shows the most commonly used options on one page. Each change is applied and saved immediately.
class PopupOptions : public BaseScreen {
public:
  using FlagPerLanguage = std::map<LanguageID, Ref<Sprite>>;
  /// For each frame rate option, the number of screen refreshes per frame.
  static constexpr std::array<int32_t, 3> VsyncMapping{3, 2, 1};
  /// Opens the popup with the button that leaves the match selected, instead of the first option.
  struct AtLeaveMatch {};

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void OnDestroying() override;
  /// Opens the tabs with all other options.
  void OpenControls();

  static void Describe(Schema<PopupOptions>& schema);

private:
  void SetupCanvas(Ref<Camera> uiCamera) override;
  void RegisterEvents() override;
  void UnregisterEvents() override;
  bool BackInternal() override;

  std::array<std::pair<Ref<Slider>, GameOptionsParamInt*>, 3> Volumes() const;
  // These display the stored values.
  void SetSlidersValues();
  void SetGraphicOptions();
  void SetLanguageOption();
  /// Refreshes the controls after the tabs are closed, because both change some of the same options.
  void OnScreenClosed(ScreenType type);
  void ShowValuesAndListen();

  // These store the value of a control.
  void SetVolume(Slider& slider);
  void SetGraphicDetails();
  void SetVsync();
  void SetMotionBlur();
  void SetLanguage();
  void ResetAudioGameOptions();
  void ResetGraphicGameOptions();

  Ref<Slider> m_VolumeMusicSlider, m_VolumeVoiceSlider, m_VolumeSFXSlider;
  Ref<Button> m_BtnResetAudio, m_BtnResetGraphics;
  Ref<DropDown> m_GraphicQualityDropDown, m_VsyncDropDown, m_LanguageSelectionDropDown;
  Ref<Toggle> m_MotionBlurToggle;
  Ref<Node> m_LeaveMatchButton;
  Ref<Node> m_matchContinues;  // a note that is hidden outside matches
  FlagPerLanguage m_FlagsPerLanguage;

  ControlHandlers m_changeHandlers, m_clickHandlers;
  OptionsWriter m_writer;
  ComposedText m_graphicOptions;
  GameInputBlock m_inputBlock;
};

}  // namespace Zanter
