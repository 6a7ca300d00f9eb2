#pragma once
#include "client/startup/config/GameOptionsGroup.h"
#include "client/startup/config/IGameOptionsTarget.h"
#include "engine/input/InputMap.h"

namespace Engine {
class Device;
class Input;
}  // namespace Engine

namespace Zanter {

class LaunchCommandLineParams;

/// What the player has set in the options screens: `options.m_Audio.m_VolumeMain = 50; options.m_Audio.SaveAndApply();`
class GameOptionsConfig {
public:
  /// What the options need around them.
  struct Platform {
    Preferences& m_preferences;
    Device& m_device;
    Input& m_input;
    IGameOptionsTarget& m_target;
    const LaunchCommandLineParams& m_launchOptions;
  };

  class Audio : public GameOptionsGroup {
  public:
    explicit Audio(const Platform& platform) : GameOptionsGroup(platform.m_preferences), m_platform(platform) {}
    void Reset() override;  // but for the output
    void Apply() override;

    GameOptionsParamInt m_VolumeMain{*this, "OptionsVolumeMainRTPC", 100};  // volumes go from 0 to 100
    GameOptionsParamInt m_VolumeAmbiance{*this, "OptionsVolumeAmbianceRTPC", 100};
    GameOptionsParamInt m_VolumeMusic{*this, "OptionsVolumeMusicRTPC", 100};
    GameOptionsParamInt m_VolumeVoice{*this, "OptionsVolumeVoiceRTPC", 100};
    GameOptionsParamInt m_VolumeSFX{*this, "OptionsVolumeSFXRTPC", 100};
    GameOptionsParamInt m_AudioOutput{*this, "OptionsAudioOutputRTPC", 0};  // 0 to 4
    GameOptionsParamInt m_AudioStreamerMode{*this, "OptionsAudioStreamerModeRTPC", 0};
    GameOptionsParamInt m_Subtitles{*this, "OptionsSubtitles", 0};  // 1: shown

  private:
    const Platform& m_platform;
  };

  class Gameplay : public GameOptionsGroup {
  public:
    explicit Gameplay(const Platform& platform) : GameOptionsGroup(platform.m_preferences) {}
    bool ValuesChanged() const override;

    GameOptionsParamInt m_AimMode{*this, "OptionsGameplayAimMode", 0};  // 0: the camera follows, else it flicks
    GameOptionsParamFloat m_XSensitivity{*this, "OptionsGameplayXSensitivity", 1};
    GameOptionsParamFloat m_YSensitivity{*this, "OptionsGameplayYSensitivity", 1};
    GameOptionsParamFloat m_AimSnapElasticity{*this, "OptionsGameplayAimSnapElasticity", 0.5f};
    GameOptionsParamInt m_InvertAxis{*this, "OptionsGameplayInvertAxis", 0};  // above 0: up is down
  };

  class Graphics : public GameOptionsGroup {
  public:
    enum DisplayMode { FullScreen, Windowed };  // any other leaves that as it is

    explicit Graphics(const Platform& platform);
    void Apply() override;

    GameOptionsParamInt m_GraphicsDisplayMode{*this, "OptionsGraphicsDisplayMode", FullScreen};
    GameOptionsParamInt m_ResolutionWidth, m_ResolutionHeight;                // 0: the screen keeps its size
    GameOptionsParamInt m_GraphicsQuality;                                    // from 0, the lowest
    GameOptionsParamInt m_GraphicsVSync{*this, "OptionsGraphicsVSync", 2};    // refreshes for each picture
    GameOptionsParamInt m_GraphicsMotionBlur{*this, "OptionsMotionBlur", 0};  // 1: on

  private:
    const Platform& m_platform;
  };

  /// Which keys and buttons do what.
  class Controls : public GameOptionsGroup {
  public:
    explicit Controls(const Platform& platform);
    void Load() override;
    void Save() override;
    void Reset() override;
    bool ValuesChanged() const override;

  private:
    Input& m_input;
    std::vector<InputBinding> m_keyBindings;  // as they are saved
  };

  class Progression : public GameOptionsGroup {
  public:
    explicit Progression(const Platform& platform) : GameOptionsGroup(platform.m_preferences) {}
    GameOptionsParamInt m_OnboardingIsCompleted{*this, "OnboardingCompleted", 0};
  };

  explicit GameOptionsConfig(const Platform& platform) : m_platform(platform) {}

  void LoadAndApply();
  /// All but the progression.
  void Save();
  /// Back to the defaults, unsaved.
  void Reset();
  /// Forgets what wasn't saved.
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
