#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "client/game/vfx/rendering/Glow.h"
#include "client/game/vfx/volumetrics/VolumetricRenderer.h"
#include "client/ui/flow/postmatch/EndMatch.h"
#include "engine/render/Camera.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/engine/render/Stage.h"
#include "tests/scenarios/wardrobe/WardrobeFixture.h"

namespace {

/// The effects must use the camera that shows the scene. The menu's camera draws to a texture, and the UI has another
/// camera.
TEST(StageLightTest, MenuAndPodiumHaveShaftsAndPickupsGlow) {
  MenuSession session(true);
  session.m_client.GetDevice().SetScreen({480, 270}, false);
  Main::Instance->GraphicsOptionsManager()->SetQualityLevel(2);
  Renderer& renderer = Renderer::Of(session.m_client.GetWorld());
  const auto colourOf = [&](const Region& region) {
    session.m_match.Run(0.04);
    return MeanOf(renderer.Capture().value(), region);
  };
  const auto lightInTheAir = [&](const Node& scene) {
    VolumetricRenderer& haze = *scene.Find<VolumetricRenderer>(In::Children);
    haze.m_temporalSmoothingFactor = 0;
    const Region air{0.45f, 0.5f, 0.9f, 0.8f};
    const float hazy = Brightness(colourOf(air));
    haze.m_airScatteringCoefficient = {};
    return hazy - Brightness(colourOf(air));
  };
  EXPECT_GT(lightInTheAir(Menu::Get()->GetNode()), 0.01f);

  ASSERT_TRUE(Main::Instance->ClientFlow().LaunchStandardMatchmaking());
  session.Reach(ScreenType::Hud);
  ASSERT_TRUE(session.m_match.RunUntil([] { return !ScreenManager::Get()->IsScreenOpen(ScreenType::Loading); }));
  session.m_match.Run(0.5);
  GlowObject& glow = *GlowObjectContainer::Instance().GlowObjects().at(0);
  const Camera& camera = *renderer.MainCamera();
  const Vec3 inTheSky = camera.GetView().FromViewport({0.35f, 0.8f, 4});  // no skater passes this place
  glow.GetNode().Parent()->SetPosition(inTheSky - Vec3::Up * 1.1f);
  const Region middle{0.31f, 0.73f, 0.39f, 0.87f};
  const Colour glowing = colourOf(middle);
  glow.SetEnabled(false);
  EXPECT_GT(glowing.g, colourOf(middle).g + 0.01f);

  session.Reach(ScreenType::PostMatchPodium);
  EXPECT_GT(lightInTheAir(Main::Instance->Loader()->EndMatch()->GetNode()), 0.01f);
}

}  // namespace
