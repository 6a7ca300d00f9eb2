/*
 * Ties the controls of the options pages to the game's option groups. On its first opening a page
 * links its controls: a link adds a loader, which copies the option into the control, and a change
 * handler, which copies it back. A handled change is applied at once, saved a moment later, and
 * followed by a reload of the whole page, so that controls that depend on each other agree. During
 * a reload m_isLoading makes the handlers ignore what the loaders set off. Options are captured by
 * reference, so they must outlive the page's links.
 */
#include "client/flow/options/OptionsPanels.h"

#include "client/input/remapping/ZanterControlRemapping.h"
#include "client/online/core/OnlineManager.h"
#include "client/online/profile/PlayerSlotModule.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/boot/Main.h"
#include "client/ui_toolkit/localization/LocalizationDB.h"
#include "client/ui_toolkit/widgets/Selectors.h"
#include "client/ui_toolkit/widgets/ZanterButton.h"
#include "client/vfx/options/GraphicsOptionsManager.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <cmath>

namespace Zanter {
namespace {

constexpr int32_t QualityLines[] = {182, 183, 184, 185}, FrameRateLines[] = {191, 190, 189};
constexpr int32_t DisplayModeLines[] = {2512, 2513}, AimModeLines[] = {2542, 2543};
constexpr int32_t UnlimitedLine = 2517;

void SetEntries(ZanterComboBox& box, const std::vector<std::string>& texts) {
  // A reload follows each handled change, so a list whose texts are the same is left alone. It is
  // rebuilt when they differ, as after a change of language.
  if (std::ranges::equal(box.Options(), texts, {}, &ZanterComboBox::OptionData::m_Text)) return;
  box.ClearOptions();
  for (const std::string& text : texts) box.Options().push_back({text});
  box.RefreshComboBoxIndicator();
}

void SetLocalizedEntries(ZanterComboBox& box, std::span<const int32_t> lines) {
  std::vector<std::string> texts;
  for (const int32_t line : lines) texts.push_back(LocalizationDB::Localize(line));
  SetEntries(box, texts);
}

/// A language is offered in its own words, so that one finds it from any other.
std::string OwnNameOf(LanguageID language) {
  return language == LanguageID::BrazilianPortuguese ? "Português (Brasil)" : std::string(NameOf(language));
}

}  // namespace

// UIPanelOptions -----------------------------------------------------------------------------------------------------

GameOptionsConfig& UIPanelOptions::Options() { return Main::Instance->DataManager().m_gameOptionsConfig; }

void UIPanelOptions::OnOpen() {
  UIPanelBase::OnOpen();
  // A page can be opened again, and linking twice would add a second set of loaders and handlers.
  if (!std::exchange(m_isLinked, true)) LinkControls();
  Reload();
  SelectFirstSelectable();
}

// Overrides with dropdowns fill their lists before calling this, since a loader can only select an
// entry that exists.
void UIPanelOptions::LoadValues() {
  for (const auto& load : m_loaders) load();
}

void UIPanelOptions::Reload() {
  m_isLoading = true;
  LoadValues();
  m_isLoading = false;
}

void UIPanelOptions::WriteSoon() {
  constexpr double Seconds = 0.25;
  // Stopping the earlier wait lets a dragged slider save once, 0.25 seconds after its last change.
  m_write.Stop();
  m_write = GetWorld().After(Seconds, Bind(Main::Instance.Get(), [] { Options().Save(); }));  // the page may go first
}

template <class T, class F> void UIPanelOptions::OnChange(Event<T>& event, GameOptionsGroup& group, F changed) {
  event.Add(Bind(this, [this, &group, changed](T value) {
    // Changes set off by a reload end here; handled, they would save and reload in turn.
    if (m_isLoading) return;
    // The option has to hold the new value before the group is applied. The reload comes last, to
    // show what the change did to other options.
    changed(value);
    group.SaveAndApply();
    WriteSoon();
    Reload();
  }));
}

void UIPanelOptions::Link(Ref<Slider> slider, GameOptionsGroup& group, GameOptionsParamFloat& option) {
  m_loaders.push_back([slider, &option] { slider->SetValue(option); });
  OnChange(slider->m_changed, group, [&option](float value) { option = value; });
}

void UIPanelOptions::Link(Ref<Toggle> toggle, GameOptionsGroup& group, GameOptionsParamInt& option) {
  // Stored as 0 or 1 by the handler; on loading, another non-zero number counts as on too.
  m_loaders.push_back([toggle, &option] { toggle->SetOn(option != 0); });
  OnChange(toggle->m_changed, group, [&option](bool isOn) { option = int(isOn); });
}

void UIPanelOptions::Link(Ref<ZanterComboBox> box, GameOptionsGroup& group, GameOptionsParamInt& option) {
  // A stored number beyond the list selects the nearest entry: 7 among four entries gives index 3.
  // The option itself keeps the 7 until the user picks something.
  m_loaders.push_back([box, &option] { box->SetValue(std::clamp<int>(option, 0, int(box->Options().size()) - 1)); });
  OnChange(box->onValueChanged, group, [&option](int index) { option = index; });
}

void UIPanelOptions::LinkReset(Button& button, GameOptionsGroup& group) {
  button.m_clicked.Add(Bind(this, [this, &group] {
    group.Reset();
    group.Save();
    WriteSoon();
    // The reset changes the options behind the controls, so the reload has to bring them up to
    // date.
    Reload();
  }));
}

void UIPanelOptions::Describe(Schema<UIPanelOptions>& schema) { schema.Fields<&UIPanelOptions::m_tabTitleLocId>(); }

// Graphics -----------------------------------------------------------------------------------------------------------

void UIPanelOptionsGraphics::LinkControls() {
  GameOptionsConfig::Graphics& graphics = Options().m_Graphics;
  // Comes first, so that the page's first load starts from what the screen really shows.
  LoadCurrentValues();
  Link(m_graphicsDisplayModeDropdown, graphics, graphics.m_GraphicsDisplayMode);
  Link(m_graphicsQualityDropdown, graphics, graphics.m_GraphicsQuality);
  Link(m_VsyncDropDown, graphics, graphics.m_GraphicsVSync);
  Link(m_MotionBlurToggle, graphics, graphics.m_GraphicsMotionBlur);
  OnChange(m_graphicsResolutionDropdown->onValueChanged, graphics,
           [this](int index) { Options().m_Graphics.SetGraphicsResolution(m_resolutions.at(size_t(index))); });
  LinkReset(*m_graphicsResetOptionsButton, graphics);
}

void UIPanelOptionsGraphics::LoadCurrentValues() {
  using Graphics = GameOptionsConfig::Graphics;
  Graphics& graphics = Options().m_Graphics;
  const Screen& screen = GetWorld().Get<Device>()->GetScreen();
  // The stored mode and size give way to those of the screen, which may have changed by other
  // means than this page.
  graphics.m_GraphicsDisplayMode = int(screen.m_fullScreen ? Graphics::FullScreen : Graphics::Windowed);
  graphics.SetGraphicsResolution(screen.m_size);
  graphics.Save();
  m_resolutions = graphics.resolutions();
}

void UIPanelOptionsGraphics::LoadValues() {
  // The lists are filled before the base loads, because its loaders clamp an option to the length
  // of its list.
  SetLocalizedEntries(*m_graphicsDisplayModeDropdown, DisplayModeLines);
  SetLocalizedEntries(*m_graphicsQualityDropdown, QualityLines);
  SetResolutionDropdownOptions();
  // An entry's index is the number of refreshes that a picture lasts.
  std::vector<std::string> rates{LocalizationDB::Localize(UnlimitedLine)};
  for (const int32_t line : FrameRateLines) {
    // The unlimited entry is already in, so the size runs 1, 2, 3 and is the index that the new
    // entry will get.
    const int rate = Main::Instance->GraphicsOptionsManager()->GetTargetFramerate(int(rates.size()));
    rates.push_back(LocalizationDB::LocalizeFormat(line, rate));
  }
  SetEntries(*m_VsyncDropDown, rates);
  UIPanelOptions::LoadValues();
}

void UIPanelOptionsGraphics::SetResolutionDropdownOptions() {
  ScreenSize current = Options().m_Graphics.GraphicsResolution();
  // A width of 0 stands for no stored size, and the screen's own is used.
  if (current.m_width == 0) current = GetWorld().Get<Device>()->GetScreen().m_size;
  const auto index = size_t(std::ranges::find(m_resolutions, current) - m_resolutions.begin());
  // Taken before the push, the index is right either way: with three sizes, a missing one gives 3,
  // which is its place once added. m_resolutions has to match the dropdown entry for entry, as the
  // change handler looks the size up by index.
  if (index == m_resolutions.size()) m_resolutions.push_back(current);
  std::vector<std::string> texts;
  for (const ScreenSize& size : m_resolutions) texts.push_back(Format("{0} x {1}", size.m_width, size.m_height));
  SetEntries(*m_graphicsResolutionDropdown, texts);
  // Set here because the resolution has no loader of its own. m_isLoading is on, so this isn't
  // handled as a user's change.
  m_graphicsResolutionDropdown->SetValue(int(index));
}

void UIPanelOptionsGraphics::Describe(Schema<UIPanelOptionsGraphics>& schema) {
  using T = UIPanelOptionsGraphics;
  schema.Fields<&T::m_graphicsDisplayModeDropdown, &T::m_graphicsResolutionDropdown, &T::m_graphicsQualityDropdown,
                &T::m_VsyncDropDown, &T::m_MotionBlurToggle, &T::m_graphicsResetOptionsButton>();
}

// Sounds -------------------------------------------------------------------------------------------------------------

void UIPanelOptionsSounds::LinkControls() {
  GameOptionsConfig::Audio& audio = Options().m_Audio;
  LinkVolume(m_volumeMasterSlider, audio.m_VolumeMain);
  LinkVolume(m_volumeAmbianceSlider, audio.m_VolumeAmbiance);
  LinkVolume(m_volumeMusicSlider, audio.m_VolumeMusic);
  LinkVolume(m_volumeVoiceSlider, audio.m_VolumeVoice);
  LinkVolume(m_volumeSFXSlider, audio.m_VolumeSFX);
  Link(m_subtitlesToggle, audio, audio.m_Subtitles);
  m_loaders.push_back([this, &audio] { m_streamerModeToggle->SetOn(audio.m_AudioStreamerMode != 0); });
  OnChange(m_streamerModeToggle->m_changed, audio, [&audio](bool isOn) {
    audio.m_AudioStreamerMode = int(isOn);
    // Streamer mode silences the music, and the reload that follows moves the music slider to 0.
    if (isOn) audio.m_VolumeMusic = 0;
  });
  LinkReset(*m_audioResetOptionsButton, audio);
}

void UIPanelOptionsSounds::LinkVolume(Ref<Slider> slider, GameOptionsParamInt& volume) {
  // Volumes are stored in whole percent and shown as a fraction: 45 becomes 0.45.
  m_loaders.push_back([slider, &volume] { slider->SetValue(float(int(volume)) / 100); });
  OnChange(slider->m_changed, Options().m_Audio, [&volume](float value) {
    GameOptionsConfig::Audio& audio = Options().m_Audio;
    // Rounded, since the product may land just below the whole number and a plain cast would then
    // lose one.
    volume = int(std::nearbyint(value * 100));
    // Tested after the volume is stored. In streamer mode the music is at 0, so moving the master
    // slider keeps the mode, while raising the music to 0.3 stores 30 and ends it.
    if (audio.m_VolumeMusic > 0) audio.m_AudioStreamerMode = 0;
  });
}

void UIPanelOptionsSounds::Describe(Schema<UIPanelOptionsSounds>& schema) {
  using T = UIPanelOptionsSounds;
  schema
      .Fields<&T::m_volumeMasterSlider, &T::m_volumeAmbianceSlider, &T::m_volumeMusicSlider, &T::m_volumeVoiceSlider,
              &T::m_volumeSFXSlider, &T::m_streamerModeToggle, &T::m_subtitlesToggle, &T::m_audioResetOptionsButton>();
}

// Gameplay -----------------------------------------------------------------------------------------------------------

void UIPanelOptionsGameplay::LinkControls() {
  GameOptionsConfig::Gameplay& gameplay = Options().m_Gameplay;
  // The range is set before the first load puts the stored sensitivities into the sliders.
  for (const Ref<Slider>& sensitivity : {m_xsensitivitySlider, m_ysensitivitySlider}) sensitivity->SetRange(0.5f, 2);
  Link(m_aimModeDropdown, gameplay, gameplay.m_AimMode);
  Link(m_aimSnapElasticitySlider, gameplay, gameplay.m_AimSnapElasticity);
  Link(m_xsensitivitySlider, gameplay, gameplay.m_XSensitivity);
  Link(m_ysensitivitySlider, gameplay, gameplay.m_YSensitivity);
  Link(m_invertAxisToggle, gameplay, gameplay.m_InvertAxis);
  // The language is no option of this group, so it has no Link and SetLanguageOption does the
  // loading. The reload after a change puts the page's lists into the new language.
  OnChange(m_LanguageSelectionDropDown->onValueChanged, gameplay, &SetLanguage);
  LinkReset(*m_resetButton, gameplay);
}

void UIPanelOptionsGameplay::LoadValues() {
  SetLanguageOption();
  SetLocalizedEntries(*m_aimModeDropdown, AimModeLines);
  // The elasticity control shows only for aim modes other than 0, and follows a change of mode at
  // once through the reload.
  m_aimSnapElasticityObject->SetActive(Options().m_Gameplay.m_AimMode != 0);
  UIPanelOptions::LoadValues();
}

void UIPanelOptionsGameplay::SetLanguageOption() {
  std::vector<std::string> names;
  // The first entry stands if the active language isn't among the supported ones.
  int active = 0;
  for (const auto& info : Tessaryn::Localization::Constants::GetSupportedLanguageInfo()) {
    if (info.Language == LocalizationDB::ActiveLanguage()) active = int(names.size());
    names.push_back(OwnNameOf(info.Language));
  }
  SetEntries(*m_LanguageSelectionDropDown, names);
  m_LanguageSelectionDropDown->SetValue(active);
}

void UIPanelOptionsGameplay::SetLanguage(int index) {
  // The index counts in the same order in which SetLanguageOption filled the list.
  LocalizationDB::SetActiveLanguage(
      Tessaryn::Localization::Constants::GetSupportedLanguageInfo().at(size_t(index)).Language);
  // Without a slot module the language still changes, but isn't kept in the preferences.
  if (PlayerSlotModule* slots = OnlineManager::Current()->PlayerSlotModule()) {
    slots->Preferences().m_SelectedLanguage = LocalizationDB::ActiveLanguage();
    slots->Save(SlotName::Preferences);
  }
}

void UIPanelOptionsGameplay::Describe(Schema<UIPanelOptionsGameplay>& schema) {
  using T = UIPanelOptionsGameplay;
  schema.Fields<&T::m_LanguageSelectionDropDown, &T::m_aimModeDropdown, &T::m_aimSnapElasticitySlider,
                &T::m_xsensitivitySlider, &T::m_ysensitivitySlider, &T::m_aimSnapElasticityObject,
                &T::m_invertAxisToggle, &T::m_resetButton>();
}

// Controls -----------------------------------------------------------------------------------------------------------

void UIPanelOptionsControls::OnOpen() {
  UIPanelOptions::OnOpen();
  // Comes after the base has made its own selection, so that the remapping's choice wins.
  m_controlRemapping->SetFirstSelectable();
}

void UIPanelOptionsControls::LinkControls() {
  // A new mapping needs only the delayed save here, without the apply and reload that OnChange
  // does.
  m_controlRemapping->m_mapped.Add(Bind(this, [this] { WriteSoon(); }));
  LinkReset(*m_resetButton, Options().m_Controls);
}

// This page links no loaders, so the base has nothing to load and isn't called.
void UIPanelOptionsControls::LoadValues() { m_controlRemapping->Initialize(); }

void UIPanelOptionsControls::Describe(Schema<UIPanelOptionsControls>& schema) {
  schema.Fields<&UIPanelOptionsControls::m_controlRemapping, &UIPanelOptionsControls::m_resetButton>();
}

}  // namespace Zanter
