#pragma once
#include "client/game/startup/config/GameOptionsGroup.h"
#include "client/game/startup/config/IGameOptionsTarget.h"
#include "engine/device/Device.h"
#include "engine/input/InputMap.h"

#include <optional>
#include <utility>

namespace Engine {
class Input;
}  // namespace Engine

namespace Zanter {

class LaunchCommandLineParams;

/// The settings that players make in the options screens: `options.m_Audio.m_VolumeMain = 50;
/// options.m_Audio.SaveAndApply();`
class GameOptionsConfig {
public:
  /// Objects that the options act on or read.
  struct Platform {
    Preferences& m_preferences;
    Device& m_device;
    Input& m_input;
    IGameOptionsTarget& m_target;
    const LaunchCommandLineParams& m_launchOptions;
  };

  class Audio : public GameOptionsGroup {
  public:
    static constexpr int DefaultOptionsVolumeMainRTPCValue = 100, DefaultOptionsVolumeAmbianceRTPCValue = 100,
                         DefaultOptionsVolumeMusicRTPCValue = 100, DefaultOptionsVolumeVoiceRTPCValue = 100,
                         DefaultOptionsVolumeSFXRTPCValue = 100;
    static constexpr int DefaultOptionsAudioOutputRTPCValue = 0, DefaultOptionsAudioStreamerModeRTPCValue = 0,
                         DefaultOptionsSubtitlesValue = 0;

    explicit Audio(const Platform& platform) : GameOptionsGroup(platform.m_preferences), m_platform(platform) {}
    void Reset() override;  // keeps the audio output
    void Apply() override;

    // Volumes from 0 to 100
    GameOptionsParamInt m_VolumeMain{*this, "OptionsVolumeMainRTPC", DefaultOptionsVolumeMainRTPCValue};
    GameOptionsParamInt m_VolumeAmbiance{*this, "OptionsVolumeAmbianceRTPC", DefaultOptionsVolumeAmbianceRTPCValue};
    GameOptionsParamInt m_VolumeMusic{*this, "OptionsVolumeMusicRTPC", DefaultOptionsVolumeMusicRTPCValue};
    GameOptionsParamInt m_VolumeVoice{*this, "OptionsVolumeVoiceRTPC", DefaultOptionsVolumeVoiceRTPCValue};
    GameOptionsParamInt m_VolumeSFX{*this, "OptionsVolumeSFXRTPC", DefaultOptionsVolumeSFXRTPCValue};
    // These two are stored, but have no effect. The output is a number from 0 to 4.
    GameOptionsParamInt m_AudioOutput{*this, "OptionsAudioOutputRTPC", DefaultOptionsAudioOutputRTPCValue};
    GameOptionsParamInt m_AudioStreamerMode{*this, "OptionsAudioStreamerModeRTPC",
                                            DefaultOptionsAudioStreamerModeRTPCValue};
    GameOptionsParamInt m_Subtitles{*this, "OptionsSubtitles", DefaultOptionsSubtitlesValue};  // 1: shown

  private:
    const Platform& m_platform;
  };

  class Gameplay : public GameOptionsGroup {
  public:
    static constexpr int DefaultAimModeValue = 0, DefaultInvertAxis = 0;
    static constexpr float DefaultXSensitivityValue = 1, DefaultYSensitivityValue = 1,
                           DefaultAimSnapElasticityValue = 0.5f;

    explicit Gameplay(const Platform& platform) : GameOptionsGroup(platform.m_preferences) {}
    bool ValuesChanged() const override;

    // A CameraSystem::AimType. Only the FocusCameraController uses it.
    GameOptionsParamInt m_AimMode{*this, "OptionsGameplayAimMode", DefaultAimModeValue};
    GameOptionsParamFloat m_XSensitivity{*this, "OptionsGameplayXSensitivity", DefaultXSensitivityValue};
    GameOptionsParamFloat m_YSensitivity{*this, "OptionsGameplayYSensitivity", DefaultYSensitivityValue};
    GameOptionsParamFloat m_AimSnapElasticity{*this, "OptionsGameplayAimSnapElasticity", DefaultAimSnapElasticityValue};
    // If greater than 0, the vertical axis is inverted.
    GameOptionsParamInt m_InvertAxis{*this, "OptionsGameplayInvertAxis", DefaultInvertAxis};
  };

  class Graphics : public GameOptionsGroup {
  public:
    enum DisplayMode { FullScreen, Windowed };  // other values leave the mode unchanged

    enum VSync { VsyncDisabled, VsyncFullRate, VsyncHalfRate, VsyncThirdRate };
    static constexpr int DefaultOptionsGraphicsDisplayModeValue = FullScreen, DefaultOptionsGraphicsQualityValue = 2,
                         DefaultOptionsGraphicsVSyncValue = VsyncHalfRate, DefaultOptionsGraphicsMotionBlurValue = 0;

    explicit Graphics(const Platform& platform);
    void Apply() override;

    /// The resolutions that the screen supports, without duplicates. The last one is the default.
    const std::vector<ScreenSize>& resolutions() const { return m_platform.m_device.GetScreen().m_sizes; }
    ScreenSize GraphicsResolution() const { return {m_ResolutionWidth, m_ResolutionHeight}; }
    void SetGraphicsResolution(ScreenSize size) {
      m_appliedScreen.reset();
      m_ResolutionWidth = size.m_width;
      m_ResolutionHeight = size.m_height;
    }

    GameOptionsParamInt m_GraphicsDisplayMode{*this, "OptionsGraphicsDisplayMode",
                                              DefaultOptionsGraphicsDisplayModeValue};
    GameOptionsParamInt m_ResolutionWidth, m_ResolutionHeight;  // 0: keep the current size
    GameOptionsParamInt m_GraphicsQuality;                      // 0 is the lowest
    // Number of screen refreshes for each frame
    GameOptionsParamInt m_GraphicsVSync{*this, "OptionsGraphicsVSync", DefaultOptionsGraphicsVSyncValue};
    // 1: on
    GameOptionsParamInt m_GraphicsMotionBlur{*this, "OptionsMotionBlur", DefaultOptionsGraphicsMotionBlurValue};

  private:
    const Platform& m_platform;
    std::optional<std::pair<ScreenSize, bool>> m_appliedScreen;  // size and mode that were requested last
  };

  /// Assignment of keys and buttons to actions.
  class Controls : public GameOptionsGroup {
  public:
    explicit Controls(const Platform& platform);
    void Load() override;
    void Save() override;
    void Reset() override;
    bool ValuesChanged() const override;

  private:
    Input& m_input;
    std::vector<InputBinding> m_keyBindings;  // the last saved bindings
  };

  class Progression : public GameOptionsGroup {
  public:
    explicit Progression(const Platform& platform) : GameOptionsGroup(platform.m_preferences) {}
    GameOptionsParamInt m_OnboardingIsCompleted{*this, "OnboardingCompleted", 0};
  };

  explicit GameOptionsConfig(const Platform& platform) : m_platform(platform) {}

  Audio& AudioConfig() { return m_Audio; }
  Gameplay& GameplayConfig() { return m_Gameplay; }
  Graphics& GraphicsConfig() { return m_Graphics; }
  Controls& ControlsConfig() { return m_Controls; }
  Progression& ProgressionConfig() { return m_Progression; }

  void LoadAndApply();
  /// Saves all groups except Progression.
  void Save();
  /// Resets all values to their defaults, but doesn't save them.
  void Reset();
  /// Reverts all changes that weren't saved.
  void Discard();
  bool ValuesChanged() const;

private:
  const Platform m_platform;

public:
  Audio m_Audio{m_platform};
  Gameplay m_Gameplay{m_platform};
  Graphics m_Graphics{m_platform};
  Controls m_Controls{m_platform};
  Progression m_Progression{m_platform};
};

}  // namespace Zanter
