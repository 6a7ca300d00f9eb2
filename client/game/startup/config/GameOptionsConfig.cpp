#include "client/game/startup/config/GameOptionsConfig.h"

#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/device/Device.h"
#include "engine/input/Rebinding.h"

#include <algorithm>

namespace Zanter {

// Audio

void GameOptionsConfig::Audio::Reset() {
  const int output = m_AudioOutput;
  GameOptionsGroup::Reset();
  m_AudioOutput = output;
}

void GameOptionsConfig::Audio::Apply() {
  using enum IGameOptionsTarget::Volume;
  IGameOptionsTarget& target = m_platform.m_target;
  target.SetVolume(Main, m_platform.m_launchOptions.m_NoSounds ? 0 : m_VolumeMain);
  target.SetVolume(Ambiance, m_VolumeAmbiance);
  target.SetVolume(Music, m_VolumeMusic);
  target.SetVolume(Voice, m_VolumeVoice);
  target.SetVolume(SFX, m_VolumeSFX);
  if (target.IsInMatch() && (m_Subtitles == 0 || m_Subtitles == 1)) target.ShowSubtitles(m_Subtitles);
}

// Gameplay

bool GameOptionsConfig::Gameplay::ValuesChanged() const {
  const GameOptionsParamBase* unset = m_AimMode.Saved(m_preferences) == -1 ? &m_AimMode : nullptr;
  return std::ranges::any_of(m_params,
                             [&](const auto* param) { return param != unset && param->DiffersFrom(m_preferences); });
}

// Graphics

namespace {

/// Returns the largest resolution, or 0 x 0 if the screen doesn't report any.
ScreenSize DefaultResolution(const Device& device) {
  const auto& sizes = device.GetScreen().m_sizes;
  return sizes.empty() ? ScreenSize() : sizes.back();
}

/// Without a graphics card, the lowest quality is the default.
int DefaultQuality(const Device& device) {
  return device.Info().DrawsInSoftware() ? 0 : GameOptionsConfig::Graphics::DefaultOptionsGraphicsQualityValue;
}

}  // namespace

GameOptionsConfig::Graphics::Graphics(const Platform& platform)
    : GameOptionsGroup(platform.m_preferences),
      m_ResolutionWidth(*this, "OptionsGraphicsResolutionWidth", DefaultResolution(platform.m_device).m_width),
      // The misspelt key is kept, because the preferences of all players contain it.
      m_ResolutionHeight(*this, "OptionsGaraphicsResolutionHeight", DefaultResolution(platform.m_device).m_height),
      m_GraphicsQuality(*this, "OptionsGraphicsQuality", DefaultQuality(platform.m_device)),
      m_platform(platform) {}

void GameOptionsConfig::Graphics::Apply() {
  Device& device = m_platform.m_device;
  const bool hasSize = m_ResolutionWidth > 0 && m_ResolutionHeight > 0;
  const bool isFullScreen =
      m_GraphicsDisplayMode == FullScreen || (m_GraphicsDisplayMode != Windowed && device.GetScreen().m_fullScreen);
  const std::pair screen(hasSize ? GraphicsResolution() : ScreenSize(), isFullScreen);
  // A change of another option must not undo that the player has resized the window.
  if (std::exchange(m_appliedScreen, screen) != screen) device.SetScreen(screen.first, screen.second);
  m_platform.m_target.SetQualityLevel(m_GraphicsQuality);
  m_platform.m_target.SetVSync(m_GraphicsVSync);
  m_platform.m_target.SetMotionBlur(m_GraphicsMotionBlur != 0);
}

// Controls

GameOptionsConfig::Controls::Controls(const Platform& platform)
    : GameOptionsGroup(platform.m_preferences), m_input(platform.m_input), m_keyBindings(m_input.Bindings()) {}

void GameOptionsConfig::Controls::Load() {
  Rebinding(m_input).Load(m_preferences);
  m_keyBindings = m_input.Bindings();
}

void GameOptionsConfig::Controls::Save() {
  Rebinding(m_input).Save(m_preferences);
  m_keyBindings = m_input.Bindings();
}

void GameOptionsConfig::Controls::Reset() {
  for (const auto kind : {ControllerKind::Keyboard, ControllerKind::Mouse, ControllerKind::Joystick}) {
    Rebinding(m_input).Reset(kind);
  }
}

bool GameOptionsConfig::Controls::ValuesChanged() const {
  return !std::ranges::is_permutation(m_input.Bindings(), m_keyBindings);
}

// All groups

void GameOptionsConfig::LoadAndApply() {
  Discard();
  m_Progression.Load();
}

void GameOptionsConfig::Discard() {
  m_Audio.LoadAndApply();
  m_Gameplay.Load();
  m_Graphics.LoadAndApply();
  m_Controls.Load();
}

void GameOptionsConfig::Save() {
  m_Audio.Save();
  m_Gameplay.Save();
  m_Graphics.Save();
  m_Controls.Save();
  m_platform.m_preferences.Save();
}

void GameOptionsConfig::Reset() {
  m_Audio.Reset();
  m_Gameplay.Reset();
  m_Graphics.Reset();
  m_Controls.Reset();
  m_Progression.Reset();
}

bool GameOptionsConfig::ValuesChanged() const {
  return m_Audio.ValuesChanged() || m_Gameplay.ValuesChanged() || m_Graphics.ValuesChanged() ||
         m_Controls.ValuesChanged();
}

}  // namespace Zanter
