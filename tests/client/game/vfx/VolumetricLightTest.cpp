#include "client/game/vfx/volumetrics/VolumetricRenderer.h"
#include "tests/common/EffectStage.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

struct VolumetricLightTest : testing::Test, EffectStage {
  VolumetricLightTest() {
    Darken();
    m_air = Add<VolumetricRenderer>({});
    m_air->m_volumeFarClip = 50;
    m_air->m_temporalSmoothingFactor = 0;
  }
  /// Adds a spotlight that shines straight down.
  Light& AddSpot(Vec3 at) {
    Light& light = *Add<Light>({at, Quat::FromEuler(90, 0, 0)});
    light.m_kind = Light::Kind::Spot;
    light.m_brightness = 30;
    light.m_range = 12;
    light.GetNode().Add<VolumetricLight>()->m_spotInnerAngle = 50;
    return light;
  }

  VolumetricRenderer* m_air;
};

TEST_F(VolumetricLightTest, TransmittanceMatchesTheDensityOfTheAir) {
  const Vec3 walls[] = {{-1.5f, 3, -6}, {0, 4, 5}, {12, 6, 25}};
  for (const Vec3 at : walls) AddBox(at, {1.5f, 1.5f, 0.02f}, {0.8f, 0.8f, 0.8f})->OwnMaterial().Set("emission", 0.25f);
  m_air->m_airScatteringCoefficient = {};
  m_air->m_airAbsorptionCoefficient = 0.04f;
  const Picture hazy = Draw();
  m_air->SetEnabled(false);
  const Picture clear = Draw();
  for (const Vec3 at : walls) {
    const float expected = std::exp(-0.04f * Distance(at, m_camera->GetNode().Position()));
    EXPECT_NEAR(ToLinear(Around(hazy, at)).x / ToLinear(Around(clear, at)).x / expected, 1, 0.03) << at.z;
  }
}

TEST_F(VolumetricLightTest, LightShaftsMatchTheConeAndItsShadows) {
  Light& spot = AddSpot({0, 7, 0});
  AddBox({0.6f, 5.5f, 0}, {0.5f, 0.1f, 3}, Colour::Black);
  const Picture lit = Draw();
  // Four metres below the spotlight, its cone of 60 degrees has a radius of 2.3 m.
  const float inside = Brightness(Around(lit, {-1.6f, 3, 0}));
  EXPECT_GT(inside, 0.1f);
  EXPECT_GT(Brightness(Around(lit, {-2.1f, 3, 0})), 0.03f);
  EXPECT_LT(Brightness(Around(lit, {-2.7f, 3, 0})), 0.01f);
  EXPECT_LT(Brightness(Around(lit, {1.6f, 3, 0})), inside / 3);

  spot.GetNode().SetPosition({0, 7, -100});
  EXPECT_LT(Brightness(Around(Draw(), {-1.6f, 3, 0})), 0.01f);
}

TEST_F(VolumetricLightTest, AllSourcesAreVisibleAndLowQualityUsesNoGpuMemory) {
  AddSpot({-6, 7, 0}).m_castsShadow = false;
  Add<VolumetricAreaLight>({{6, 5, 0}, Quat::FromEuler(90, 0, 0)});
  const Picture lit = Draw();
  EXPECT_GT(Brightness(Around(lit, {-6, 4, 0})), 0.1f);
  EXPECT_GT(Brightness(Around(lit, {6, 4, 0})), 0.1f);
  // There is little light behind the area light.
  EXPECT_LT(Brightness(Around(lit, {6, 7, 0})), Brightness(Around(lit, {6, 3, 0})) / 3);

  Add<VolumetricShape>({{-6, 4, 0}})->m_radius = 1.5f;
  EXPECT_GT(Brightness(Around(Draw(), {-6, 4, 0})), 1.5f * Brightness(Around(lit, {-6, 4, 0})));

  const size_t objects = GetRenderer().CountGpuObjects();
  GetRenderer().m_settings.m_volumetricLight = RenderSettings::Of(Quality::Low).m_volumetricLight;
  EXPECT_LT(Brightness(Around(Draw(), {-6, 4, 0})), 0.01f);
  EXPECT_LE(GetRenderer().CountGpuObjects(), objects - 4);
}

}  // namespace
