#include "client/ui/flow/options/UIPanelOptionsGraphics.h"

#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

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
  m_updateOnResize.Stop();
  m_updateOnResize = Run(UpdateResolutionOnResize());
}

Routine UIPanelOptionsGraphics::UpdateResolutionOnResize() {
  const Screen& screen = GetWorld().Get<Device>()->GetScreen();
  for (ScreenSize shown = screen.m_size; true; shown = screen.m_size) {
    while (screen.m_size == shown) co_await NextFrame();
    PlayerOptions().m_Graphics.SetGraphicsResolution(screen.m_size);
    SetResolutionDropdownOptions();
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
  m_graphicsResolutionDropdown->SetValue(m_currentResolutionIndex);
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
  m_graphicsQualityDropdown->SetValue(GetWorld().Get<GraphicsOptionsManager>()->QualityLevel());
  // Uses the stored option and not the screen's current rate, because menus run at half rate. That would overwrite the
  // player's choice for matches.
  m_graphicsVSyncToggle->SetOn(graphics.m_GraphicsVSync != Graphics::VsyncDisabled);

  graphics.m_GraphicsDisplayMode = m_graphicsDisplayModeDropdown->Value();
  graphics.SetGraphicsResolution(screen.m_size);
  graphics.m_GraphicsQuality = m_graphicsQualityDropdown->Value();
  graphics.SaveAndApply();  // changes nothing now, but the next change won't restore a size that is no longer current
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

}  // namespace Zanter
