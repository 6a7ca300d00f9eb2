#include "client/game/flow/client/ClientFlow.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "client/game/vfx/options/PostProcessQualitySwitcher.h"
#include "client/game/vfx/options/SubsurfaceScatteringController.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "tests/scenarios/LocalMatch.h"

using namespace Zanter;
using enum GraphicsOptionsManager::VsyncOption;

namespace {

TEST(GraphicsOptionsTest, AQualityLevelReachesTheRendererAndKeepsThePlayersMotionBlur) {
  Client client;
  GraphicsOptionsManager& options = *Main::Instance->GraphicsOptionsManager();
  const RenderSettings& settings = Renderer::Of(client.GetWorld()).m_settings;
  options.SetMotionBlur(true);
  const struct {
    int m_level;
    Quality m_quality;
  } cases[] = {{0, Quality::Low}, {3, Quality::Ultra}, {-5, Quality::Low}, {99, Quality::Ultra}};
  for (const auto& test : cases) {
    options.SetQualityLevel(test.m_level);
    client.RunFrames(1);
    const RenderSettings wanted = RenderSettings::Of(test.m_quality);
    EXPECT_EQ(settings.m_shadowSize, wanted.m_shadowSize) << test.m_level;
    // The test's screen doesn't have more than the usual number of pixels per inch.
    EXPECT_EQ(settings.m_renderScale, wanted.m_renderScale) << test.m_level;
    EXPECT_EQ(settings.m_bloom, wanted.m_bloom) << test.m_level;
    EXPECT_TRUE(settings.m_motionBlur) << test.m_level;
  }
}

TEST(GraphicsOptionsTest, WhatIsSetHoldsUntilTheNextLevel) {
  Client client;
  GraphicsOptionsManager& options = *Main::Instance->GraphicsOptionsManager();
  const RenderSettings& settings = Renderer::Of(client.GetWorld()).m_settings;
  options.SetQualityLevel(2);
  client.RunFrames(1);
  options.SetRenderScale(0);
  options.SetLodBias(3);
  options.SetBloom(false);
  client.RunFrames(1);
  EXPECT_FLOAT_EQ(settings.m_renderScale, 0.1f);
  EXPECT_EQ(settings.m_lodBias, 3);
  EXPECT_FALSE(settings.m_bloom);
  options.SetQualityLevel(3);
  client.RunFrames(1);
  EXPECT_EQ(settings.m_renderScale, 1);
  EXPECT_EQ(settings.m_lodBias, RenderSettings::Of(Quality::Ultra).m_lodBias);
  EXPECT_TRUE(settings.m_bloom);
}

/// Screens with very small pixels are drawn at a lower resolution. A refresh rate below 60 Hz is treated as 60 Hz.
TEST(GraphicsOptionsTest, TheScreenCounts) {
  Client client;
  GraphicsOptionsManager& options = *Main::Instance->GraphicsOptionsManager();
  auto& screen = const_cast<Screen&>(client.GetDevice().GetScreen());
  const struct {
    float m_dotsPerInch, m_scale;
    int m_refreshRate, m_refreshes, m_frameRate;
  } cases[] = {{500, 0.5f, 120, 3, 40}, {200, 1, 50, 1, 60}, {0, 250 / 600.0f, 144, 2, 72}};
  for (const auto& test : cases) {
    screen.m_dotsPerInch = test.m_dotsPerInch;
    screen.m_refreshRate = test.m_refreshRate;
    for (const int level : {0, 2}) options.SetQualityLevel(level), client.RunFrames(1);
    EXPECT_FLOAT_EQ(Renderer::Of(client.GetWorld()).m_settings.m_renderScale, test.m_scale);
    EXPECT_EQ(options.GetTargetFramerate(test.m_refreshes), test.m_frameRate);
  }
}

TEST(GraphicsOptionsTest, EffectsOfCamerasCanBeSwitchedOff) {
  Client client;
  GraphicsOptionsManager& options = *Main::Instance->GraphicsOptionsManager();
  PostProcessing effects;
  std::array<Ref<Camera>, 2> cameras;
  for (Ref<Camera>& camera : cameras) camera = client.GetWorld().Create("Camera")->Add<Camera>();
  cameras[0]->m_postProcessing = &effects;
  for (const Ref<Camera>& camera : cameras) camera->GetNode().Add<PostProcessQualitySwitcher>();
  client.RunFrames(1);
  for (const bool on : {true, false, true}) {
    options.SetPostProcess(on);
    client.RunFrames(1);
    EXPECT_EQ(bool(cameras[0]->m_postProcessing), on);
    EXPECT_FALSE(cameras[1]->m_postProcessing);
  }
}

TEST(GraphicsOptionsTest, LowQualityLetsNoLightThroughSkin) {
  Client client;
  const Ref<SubsurfaceScatteringController> skin = client.GetWorld().Find<SubsurfaceScatteringController>();
  const auto isOn = [&] {
    const ShaderValue* value = Renderer::Of(client.GetWorld()).Globals().Find("QOR_SUBSURFACE_SCATTERING_ON");
    return value && std::get<float>(*value) > 0;
  };
  for (const int quality : {2, 0, 1}) {
    auto& options = Main::Instance->DataManager().m_gameOptionsConfig.m_Graphics;
    options.m_GraphicsQuality = quality;
    options.Apply();
    client.RunFrames(1);
    EXPECT_EQ(isOn(), quality > 0);
  }
  skin->SetEnabled(false);
  EXPECT_FALSE(isOn());
  skin->SetEnabled(true);
  EXPECT_TRUE(isOn());
  Destroy(skin);
  client.RunFrames(1);
  EXPECT_FALSE(isOn());
}

TEST(GraphicsOptionsTest, PicturesWaitLongerInTheMenusThanInAMatch) {
  LocalMatch match{{.m_arguments = {"-afk"}}};
  GraphicsOptionsManager& options = *Main::Instance->GraphicsOptionsManager();
  const Screen& screen = match.m_client.GetDevice().GetScreen();
  ClientFlow& flow = Main::Instance->ClientFlow();
  ASSERT_TRUE(match.RunUntil([&] { return flow.IsIdle(); }));
  options.SetVSync(VsyncDisabled);
  match.Run(0.1);
  EXPECT_EQ(screen.m_verticalSync, 2);

  ASSERT_TRUE(flow.LaunchStandardMatchmaking() && match.RunUntil([&] { return flow.IsInMatch(); }));
  match.Run(0.1);
  EXPECT_EQ(screen.m_verticalSync, 0);
  options.SetVSync(VsyncThirdRate);
  match.Run(0.1);
  EXPECT_EQ(screen.m_verticalSync, 3);

  const std::pair<int, int> rates[] = {{-1, 300}, {0, 300}, {1, 60}, {2, 30}, {3, 20}};
  for (const auto& [refreshes, rate] : rates) EXPECT_EQ(options.GetTargetFramerate(refreshes), rate) << refreshes;
}

}  // namespace
