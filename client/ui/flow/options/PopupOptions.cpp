#include "client/ui/flow/options/PopupOptions.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "client/ui/flow/options/PopupControls.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

using Languages = Tessaryn::Localization::Constants;

Canvas& FirstCanvasOf(const BaseScreen& screen) { return *screen.GetNode().Find<Canvas>(In::Children); }

}  // namespace

void PopupOptions::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  ScreenManager& screens = *ScreenManager::Get();
  ShowValuesAndListen();
  m_matchContinues->SetActive(screens.IsScreenOpen(ScreenType::Hud));
  m_LeaveMatchButton->SetActive(CanLeaveMatch(GetWorld()));
  if (std::any_cast<AtLeaveMatch>(&info) && m_LeaveMatchButton->IsActive()) {
    SetFirstSelectableSelected(m_LeaveMatchButton->Find<Widget>());
  }
  screens.SelectFirstSelectableOnTopScreen();
  BaseScreen::Initialize(info, type, uiCamera);
  m_inputBlock.Set(GetInput(), true);
}

void PopupOptions::ShowValuesAndListen() {
  m_changeHandlers.Clear();
  SetSlidersValues();
  m_graphicOptions.Compose(Bind<&PopupOptions::SetGraphicOptions>(this));
  SetLanguageOption();
  m_changeHandlers.Add({m_VolumeMusicSlider, m_VolumeVoiceSlider, m_VolumeSFXSlider}, this, &PopupOptions::SetVolume);
  m_changeHandlers.Add(m_GraphicQualityDropDown, [this] { SetGraphicDetails(); });
  m_changeHandlers.Add(m_VsyncDropDown, [this] { SetVsync(); });
  m_changeHandlers.Add(m_MotionBlurToggle, [this] { SetMotionBlur(); });
  m_changeHandlers.Add(m_LanguageSelectionDropDown, [this] { SetLanguage(); });
}

void PopupOptions::OnDestroying() {
  m_changeHandlers.Clear();
  m_inputBlock.Set(GetInput(), false);
  BaseScreen::OnDestroying();
}

/// Places this popup above the other screens of its layer.
void PopupOptions::SetupCanvas(Ref<Camera> uiCamera) {
  BaseScreen::SetupCanvas(uiCamera);
  ++FirstCanvasOf(*this).m_order;
}

void PopupOptions::RegisterEvents() {
  BaseScreen::RegisterEvents();
  m_clickHandlers.Add(m_BtnResetAudio, [this] { ResetAudioGameOptions(); });
  m_clickHandlers.Add(m_BtnResetGraphics, [this] { ResetGraphicGameOptions(); });
  ScreenManager::Get()->MainScreenClosed.Add(Bind<&PopupOptions::OnScreenClosed>(this));
}

void PopupOptions::UnregisterEvents() {
  m_clickHandlers.Clear();
  if (const Ref<ScreenManager> screens = ScreenManager::Get()) screens->MainScreenClosed.RemoveAllOf(this);
  BaseScreen::UnregisterEvents();
}

bool PopupOptions::BackInternal() {
  Close();
  return true;
}

void PopupOptions::OpenControls() {
  ScreenManager& screens = *ScreenManager::Get();
  // If the tabs are already open, they have opened this popup, so closing it shows them again.
  if (screens.IsScreenOpen(ScreenType::Control)) return Close();
  screens.OpenScreen(ScreenType::Control, PopupControls::LocalInputPlayer);
  FirstCanvasOf(*screens.GetScreenByType(ScreenType::Control)).m_order = FirstCanvasOf(*this).m_order + 1;
}

void PopupOptions::OnScreenClosed(ScreenType type) {
  if (type == ScreenType::Control) ShowValuesAndListen();
}

// Displaying the stored values

std::array<std::pair<Ref<Slider>, GameOptionsParamInt*>, 3> PopupOptions::Volumes() const {
  GameOptionsConfig::Audio& audio = PlayerOptions().m_Audio;
  return {{{m_VolumeMusicSlider, &audio.m_VolumeMusic},
           {m_VolumeVoiceSlider, &audio.m_VolumeVoice},
           {m_VolumeSFXSlider, &audio.m_VolumeSFX}}};
}

void PopupOptions::SetSlidersValues() {
  for (const auto& [slider, volume] : Volumes()) ShowVolume(*slider, *volume);
}

void PopupOptions::SetGraphicOptions() {
  constexpr int32_t FirstFrameRateLine = 189;
  const GameOptionsConfig::Graphics& graphics = PlayerOptions().m_Graphics;
  m_GraphicQualityDropDown->SetOptions(QualityLevelNames());
  m_GraphicQualityDropDown->Choose(graphics.m_GraphicsQuality);

  std::vector<std::string> rates;
  int chosen = 0;  // also if the tab with the graphics options has switched the limit off
  for (const int32_t refreshes : VsyncMapping) {
    const int index = int(rates.size()), rate = GetWorld().Get<GraphicsOptionsManager>()->GetTargetFramerate(refreshes);
    if (refreshes == graphics.m_GraphicsVSync) chosen = index;
    rates.push_back(LocalizationDB::LocalizeFormat(FirstFrameRateLine + index, rate));
  }
  m_VsyncDropDown->SetOptions(std::move(rates));
  m_VsyncDropDown->Choose(chosen);
  m_MotionBlurToggle->SetOn(graphics.m_GraphicsMotionBlur != 0);
}

void PopupOptions::SetLanguageOption() {
  std::vector<std::string> names;
  std::vector<Ref<Sprite>> flags;
  int active = -1;
  for (const auto& info : Languages::GetSupportedLanguageInfo()) {
    if (info.Language == LocalizationDB::ActiveLanguage()) active = int(names.size());
    names.emplace_back(info.Name);
    flags.push_back(m_FlagsPerLanguage[info.Language]);
  }
  m_LanguageSelectionDropDown->SetOptions(std::move(names), std::move(flags));
  m_LanguageSelectionDropDown->Choose(active);
}

// Saving changed values

void PopupOptions::SetVolume(Slider& slider) {
  for (const auto& [control, volume] : Volumes()) {
    if (control == &slider) *volume = VolumeOf(slider);
  }
  if (&slider == m_VolumeMusicSlider.Get() && slider.Value() > 0) PlayerOptions().m_Audio.m_AudioStreamerMode = 0;
  m_writer.SaveAndApply(PlayerOptions().m_Audio);
}

void PopupOptions::SetGraphicDetails() {
  PlayerOptions().m_Graphics.m_GraphicsQuality = m_GraphicQualityDropDown->Choice();
  m_writer.SaveAndApply(PlayerOptions().m_Graphics);
}

void PopupOptions::SetVsync() {
  PlayerOptions().m_Graphics.m_GraphicsVSync = VsyncMapping.at(size_t(m_VsyncDropDown->Choice()));
  m_writer.SaveAndApply(PlayerOptions().m_Graphics);
}

void PopupOptions::SetMotionBlur() {
  PlayerOptions().m_Graphics.m_GraphicsMotionBlur = int(m_MotionBlurToggle->IsOn());
  m_writer.SaveAndApply(PlayerOptions().m_Graphics);
}

void PopupOptions::SetLanguage() {
  const size_t choice = size_t(m_LanguageSelectionDropDown->Choice());
  LocalizationDB::SetActiveLanguage(Languages::GetSupportedLanguageInfo().at(choice).Language);
  if (PlayerSlotModule* slots = OnlineManager::Current()->PlayerSlotModule()) {
    slots->Preferences().m_SelectedLanguage = LocalizationDB::ActiveLanguage();
    slots->Save(SlotName::Preferences);
  }
  m_writer.WriteSoon();
}

void PopupOptions::ResetAudioGameOptions() {
  m_writer.Reset(PlayerOptions().m_Audio);
  SetSlidersValues();
}

void PopupOptions::ResetGraphicGameOptions() {
  m_writer.Reset(PlayerOptions().m_Graphics);
  SetGraphicOptions();
}

void PopupOptions::Describe(Schema<PopupOptions>& schema) {
  using T = PopupOptions;
  schema.Fields<&T::m_VolumeMusicSlider, &T::m_VolumeVoiceSlider, &T::m_VolumeSFXSlider, &T::m_BtnResetAudio,
                &T::m_BtnResetGraphics, &T::m_GraphicQualityDropDown, &T::m_VsyncDropDown,
                &T::m_LanguageSelectionDropDown, &T::m_MotionBlurToggle, &T::m_LeaveMatchButton, &T::m_matchContinues,
                &T::m_FlagsPerLanguage>();
  schema.Calls<&T::OpenControls>();
}

}  // namespace Zanter
