#include "client/game/startup/config/GameOptionsConfig.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/app/App.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

using namespace Zanter;
using testing::ElementsAre;

namespace {

/// Records the changes that the options make.
struct Target : IGameOptionsTarget {
  void SetVolume(Volume which, float percent) override { m_volumes[which] = percent; }
  void SetQualityLevel(int level) override { m_quality = level; }
  void SetVSync(int refreshes) override { m_vSync = refreshes; }
  void SetMotionBlur(bool on) override { m_motionBlur = on; }
  bool IsInMatch() const override { return m_isInMatch; }
  void ShowSubtitles(bool show) override { m_subtitles = show; }

  std::map<Volume, float> m_volumes;
  int m_quality = -1, m_vSync = -1;
  bool m_motionBlur = false, m_isInMatch = false;
  std::optional<bool> m_subtitles;
};

class OneSize : public Device {
public:
  explicit OneSize(std::vector<ScreenSize> sizes) { m_screen.m_sizes = std::move(sizes); }
  void SetGraphics(const char* name) { m_info.m_graphicsName = name; }
};

struct OneKey : InputMap {
  OneKey() {
    m_actions = {{.m_id = 1}};
    m_bindings = {{.m_id = 1, .m_action = 1, .m_element = Element::A}};
  }
};

/// A client from its start to its end, with the option `--data FOLDER`.
struct Client {
  explicit Client(const std::string& folder, std::vector<ScreenSize> sizes = {{800, 600}, {1920, 1080}})
      : m_app(AppOptions::Parse(std::array{"--headless", "--data", folder.c_str()})), m_device(std::move(sizes)) {}

  App m_app;
  Preferences& m_preferences = m_app.GetPreferences();
  OneSize m_device;
  OneKey m_map;
  Input m_input{m_device, m_map};
  Target m_target;
  LaunchCommandLineParams m_launchOptions;
  GameOptionsConfig m_options{{m_preferences, m_device, m_input, m_target, m_launchOptions}};
};

class GameOptionsTest : public testing::Test {
protected:
  void TearDown() override { std::filesystem::remove_all(m_folder); }
  const std::string m_folder = testing::TempDir() + "game-options-" + std::to_string(getpid()) + "/";
};

TEST_F(GameOptionsTest, TheFirstStartUsesTheDefaults) {
  Client client(m_folder + "1");
  client.m_options.LoadAndApply();
  EXPECT_THAT(client.m_target.m_volumes, testing::Each(testing::Pair(testing::_, 100)));
  EXPECT_EQ(client.m_device.GetScreen().m_size, (ScreenSize{1920, 1080}));
  EXPECT_TRUE(client.m_device.GetScreen().m_fullScreen);
  EXPECT_EQ(client.m_target.m_quality, 2);
  EXPECT_EQ(client.m_target.m_vSync, 2);
  EXPECT_FALSE(client.m_options.ValuesChanged());
}

TEST_F(GameOptionsTest, SavedOptionsSurviveARestart) {
  {
    Client client(m_folder + "1");
    GameOptionsConfig& options = client.m_options;
    options.m_Audio.m_VolumeMusic = 30;
    options.m_Gameplay.m_XSensitivity = 1.5f;
    options.m_Graphics.m_ResolutionWidth = 800;
    options.m_Graphics.m_ResolutionHeight = 600;
    options.m_Graphics.m_GraphicsDisplayMode = GameOptionsConfig::Graphics::Windowed;
    options.m_Progression.m_OnboardingIsCompleted = 1;
    client.m_input.SetBindings({{.m_id = 1, .m_action = 1, .m_element = Element::B}});
    EXPECT_TRUE(options.ValuesChanged());
    options.Save();
    EXPECT_FALSE(options.ValuesChanged());
    EXPECT_EQ(client.m_preferences.Get("OptionsGaraphicsResolutionHeight", 0), 600);
    EXPECT_FALSE(client.m_preferences.Has("OnboardingCompleted"));
  }
  Client again(m_folder + "1"), other(m_folder + "2");
  again.m_options.LoadAndApply();
  other.m_options.LoadAndApply();
  EXPECT_EQ(again.m_target.m_volumes[IGameOptionsTarget::Volume::Music], 30);
  EXPECT_EQ(other.m_target.m_volumes[IGameOptionsTarget::Volume::Music], 100);
  EXPECT_EQ(again.m_options.m_Gameplay.m_XSensitivity, 1.5f);
  EXPECT_EQ(again.m_device.GetScreen().m_size, (ScreenSize{800, 600}));
  EXPECT_FALSE(again.m_device.GetScreen().m_fullScreen);
  EXPECT_EQ(again.m_input.Bindings().at(0).m_element, Element::B);
  EXPECT_EQ(other.m_input.Bindings().at(0).m_element, Element::A);
}

TEST_F(GameOptionsTest, WithoutAGraphicsCardTheLowestQualityIsTheDefaultAndNoMore) {
  Client client(m_folder);
  client.m_device.SetGraphics("llvmpipe (LLVM 15.0.6, 256 bits)");
  const GameOptionsConfig::Platform platform{client.m_preferences, client.m_device, client.m_input, client.m_target,
                                             client.m_launchOptions};
  GameOptionsConfig(platform).LoadAndApply();
  EXPECT_EQ(client.m_target.m_quality, 0);
  client.m_preferences.Set("OptionsGraphicsQuality", 3);
  GameOptionsConfig(platform).LoadAndApply();
  EXPECT_EQ(client.m_target.m_quality, 3);
}

TEST_F(GameOptionsTest, ChangesAreDiscardedOrResetUnsaved) {
  Client client(m_folder);
  GameOptionsConfig& options = client.m_options;
  options.m_Audio.m_VolumeSFX = 5;
  options.m_Audio.m_AudioOutput = 3;
  options.Save();
  options.m_Audio.m_VolumeSFX = 6;
  client.m_input.SetBindings({});
  options.Discard();
  EXPECT_FALSE(options.ValuesChanged());
  EXPECT_EQ(client.m_target.m_volumes[IGameOptionsTarget::Volume::SFX], 5);
  EXPECT_EQ(client.m_input.Bindings().size(), 1u);

  options.Reset();
  EXPECT_EQ(client.m_target.m_volumes[IGameOptionsTarget::Volume::SFX], 100);
  EXPECT_EQ(options.m_Audio.m_AudioOutput, 3);
  EXPECT_TRUE(options.ValuesChanged());
  options.Discard();
  EXPECT_EQ(options.m_Audio.m_VolumeSFX, 5);

  client.m_preferences.Set("OptionsGameplayAimMode", -1);
  EXPECT_FALSE(options.m_Gameplay.ValuesChanged());
  options.m_Gameplay.m_InvertAxis = 1;
  EXPECT_TRUE(options.m_Gameplay.ValuesChanged());
}

TEST_F(GameOptionsTest, WithoutSoundsOnlyTheMainVolumeIsSilentAndNothingElseChanges) {
  Client client(m_folder);
  client.m_launchOptions.SetArgs("-nosounds");
  client.m_launchOptions.ParseCommandLineArgs();
  client.m_options.m_Audio.SaveAndApply();
  EXPECT_EQ(client.m_target.m_volumes[IGameOptionsTarget::Volume::Main], 0);
  EXPECT_EQ(client.m_target.m_volumes[IGameOptionsTarget::Volume::Music], 100);
  EXPECT_EQ(client.m_preferences.Get("OptionsVolumeMainRTPC", 0), 100);
}

TEST_F(GameOptionsTest, SubtitlesAreSwitchedInAMatchOnly) {
  Client client(m_folder);
  GameOptionsConfig::Audio& audio = client.m_options.m_Audio;
  audio.m_Subtitles = 1;
  audio.Apply();
  EXPECT_EQ(client.m_target.m_subtitles, std::nullopt);
  client.m_target.m_isInMatch = true;
  for (const auto& [value, shown] : {std::pair(1, true), {0, false}, {7, false}}) {
    audio.m_Subtitles = value;
    audio.Apply();
    EXPECT_EQ(client.m_target.m_subtitles, shown) << value;
  }
}

TEST_F(GameOptionsTest, TheScreenKeepsSettingsThatTheOptionsDoNotContain) {
  Client client(m_folder, {});
  client.m_device.SetScreen({640, 480}, false);
  GameOptionsConfig::Graphics& graphics = client.m_options.m_Graphics;
  graphics.m_GraphicsDisplayMode = 2;
  graphics.Apply();
  EXPECT_EQ(client.m_device.GetScreen().m_size, (ScreenSize{640, 480}));
  EXPECT_FALSE(client.m_device.GetScreen().m_fullScreen);
  graphics.m_ResolutionWidth = 800;
  graphics.m_GraphicsDisplayMode = GameOptionsConfig::Graphics::FullScreen;
  graphics.Apply();
  graphics.m_GraphicsDisplayMode = 2;
  graphics.Apply();
  EXPECT_EQ(client.m_device.GetScreen().m_size, (ScreenSize{640, 480}));
  EXPECT_TRUE(client.m_device.GetScreen().m_fullScreen);
}

TEST_F(GameOptionsTest, AWindowThatThePlayerHasResizedOnlyFollowsANewResolution) {
  Client client(m_folder);
  GameOptionsConfig::Graphics& graphics = client.m_options.m_Graphics;
  graphics.m_GraphicsDisplayMode = GameOptionsConfig::Graphics::Windowed;
  graphics.SetGraphicsResolution({800, 600});
  graphics.Apply();
  client.m_device.SetScreen({640, 480}, false);
  graphics.m_GraphicsMotionBlur = 1;
  graphics.Apply();
  EXPECT_EQ(client.m_device.GetScreen().m_size, (ScreenSize{640, 480}));
  graphics.SetGraphicsResolution({800, 600});
  graphics.Apply();
  EXPECT_EQ(client.m_device.GetScreen().m_size, (ScreenSize{800, 600}));
}

}  // namespace
