#include "client/game/vfx/rendering/ArenaLights.h"
#include "client/game/vfx/rendering/Decals.h"
#include "client/game/vfx/rendering/EnvironmentUtilities.h"
#include "client/game/vfx/rendering/Glow.h"
#include "client/game/vfx/rendering/ShadowUtils.h"
#include "engine/particles/Particles.h"
#include "tests/common/EffectStage.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

struct DecalTest : testing::Test, EffectStage {
  DecalTest() {
    m_red.Set("colour", Colour{1, 0, 0});
    Add<DynamicDeferredDecalRenderer>({})->m_CubeMesh = &m_box;
    m_camera->GetNode().SetWorldPose({{0, 4, -6}, Quat::FromEuler(35, 0, 0)});
  }
  Node& AddDecal(Vec3 at, Vec3 size) {
    DynamicDecal& decal = *Add<DynamicDecal>({at, {}, size});
    decal.m_Material = &m_red;
    return decal.GetNode();
  }
  static bool IsRed(Colour c) { return c.r > 2 * c.g; }

  Material m_red{"decal", Blend::Decal};
};

TEST_F(DecalTest, ProjectsOnSurfacesInItsBoxAndReceivesShadows) {
  AddBox({1.5f, 0.25f, 0}, {2, 0.5f, 2}, {0.5f, 0.5f, 0.5f});  // a step
  AddBox({-1.5f, 6, -6}, {0.8f, 0.1f, 0.8f}, {});              // its shadow is at (-1.5, 0, 0)
  Node& decal = AddDecal({}, {4, 2, 4});
  const Picture picture = Draw();
  EXPECT_TRUE(IsRed(Around(picture, {0, 0, 0})));
  EXPECT_TRUE(IsRed(Around(picture, {1.2f, 0.5f, 0})));
  EXPECT_FALSE(IsRed(Around(picture, {2.3f, 0.5f, 0})));
  EXPECT_LT(Around(picture, {-1.5f, 0, 0}).r, 0.8f * Around(picture, {-0.5f, 0, 0}).r);

  m_camera->GetNode().SetPosition({-0.5f, 0.8f, -1.5f});  // inside of the decal's box
  EXPECT_TRUE(IsRed(Around(Draw(), {-0.5f, 0, 0})));
  DestroyNow(decal);
  EXPECT_FALSE(IsRed(Around(Draw(), {-0.5f, 0, 0})));
}

TEST_F(DecalTest, BatchesContainUpTo500DecalsOfOneMaterial) {
  const auto& batches = DynamicDeferredDecalSystem::Instance().Batches();
  for (int i = 0; i < 501; ++i) AddDecal({float(i), 0, 0}, Vec3::One);
  m_app.Frame();
  ASSERT_EQ(batches.size(), 2u);
  EXPECT_EQ(batches[1].m_DecalMatrices.size(), 1u);
  AddDecal({}, Vec3::One).Find<DynamicDecal>()->m_Material = Load<Material>("Materials/Decals/stain");
  m_app.Frame();
  EXPECT_EQ(batches.size(), 3u);
}

struct GlowTest : testing::Test, EffectStage {
  GlowTest() {
    Darken();
    GetRenderer().m_settings.m_bloom = false;
    m_camera->GetNode().SetPosition({0, 2, -4});
  }
};

TEST_F(GlowTest, OutlinesFollowTheBonesAndAreCulled) {
  MeshData data = Shapes::Box();
  data.m_bindPoses = {Mat4()};
  data.m_weights.resize(data.m_positions.size());
  Mesh mesh(data);
  SkinnedModel& model = *Add<SkinnedModel>({{0, 2, 0}});
  Node& bone = *model.GetNode().AddChild("Bone");
  model.SetMesh(&mesh);
  model.SetBones({&bone});
  GlowObject& glow = *bone.Add<GlowObject>();
  glow.m_GlowColor = {0, 1, 0};
  glow.m_GlowInnerScale = 0.5f;
  glow.m_GlowOuterScale = 0.4f;
  bone.SetLocalPosition({1.5f, 0, 0});

  const Picture picture = Draw();
  EXPECT_GT(Around(picture, {2.25f, 2, -0.9f}).g + Around(picture, {2, 2, -0.9f}).g, 0.3f);
  EXPECT_LT(Around(picture, {-0.5f, 2, -0.9f}).g, 0.02f);  // the model's position in its bind pose

  model.GetNode().SetPosition({0, 2, -50});
  m_app.Frame();
  EXPECT_EQ(m_camera->GetNode().Find<GlowComposite>()->CountDraws(), 0);
}

TEST_F(GlowTest, SectorsThatContainZeroAreReversed) {
  GlowObject& glow = *AddBox({0, 2, 0}, Vec3::One, {})->GetNode().AddChild("Glow")->Add<GlowObject>();
  glow.m_GlowOuterScale = 0.2f;
  glow.m_MaskAngleBegin = 300;
  glow.m_MaskAngleEnd = 420;
  const Picture picture = Draw();
  EXPECT_TRUE(glow.m_isReverse);
  EXPECT_NEAR(glow.m_radianParameter.x, 60 * RadiansPerDegree, 1e-4);
  EXPECT_GT(Around(picture, {0.5f, 2, -0.7f}).r, 0.1f);
  EXPECT_LT(Around(picture, {-0.5f, 2, -0.7f}).r, 0.02f);
}

TEST_F(GlowTest, AfterImagesStayInPlaceAndFadeOut) {
  Node& box = AddBox({-1.5f, 2, 0}, Vec3::One, {})->GetNode();
  box.AddChild("Glow")->Add<GlowMotionObject>()->m_Instensity = 600;
  m_app.RunFrames(3);
  box.SetPosition({1.5f, 2, 0});
  EXPECT_GT(Around(Draw(), {-1.5f, 2, 0}).r, 0.5f);
  EXPECT_LT(Around(Draw(), {1.5f, 2, 0}).r, 0.02f);
  m_app.RunFrames(10);
  EXPECT_LT(Around(Draw(), {-1.5f, 2, 0}).r, 0.02f);
}

TEST(ArenaLightsTest, ShadowDistanceIsRestoredAfterChangesOfTheOptions) {
  EffectStage stage;
  float& distance = Renderer::Of(stage.m_app.GetWorld()).m_settings.m_shadowDistance;
  Node& podium = *stage.m_app.GetWorld().Create("Podium");
  podium.Add<EndMatchShadowDistance>();
  for (const float ofLevel : {60.0f, 90.0f}) {
    distance = ofLevel;
    stage.m_app.RunFrames(2);
    EXPECT_EQ(distance, 200);
  }
  DestroyNow(podium);
  EXPECT_EQ(distance, 90);
}

TEST(ArenaLightsTest, NeonStripFillsUpAtEachGate) {
  EffectStage stage;
  Model& strip = *stage.AddBox({0, 2, 0}, Vec3::One, {});
  Material material("neon");
  strip.SetMaterial(&material);
  NeonLightComponentData settings;
  settings.m_AnimationTime = 0.1f;
  settings.m_AnimationCurve = Curve::Line(0, 0, 1, 1);
  NeonLightComponent& neon = *strip.GetNode().Add<NeonLightComponent>();
  neon.m_Settings = &settings;
  neon.Reset();  // called before it has its own material
  neon.Initialize(stage.Add<Particles>({})->GetNode(), {0, 0.2f, 0.5f, 0.7f, 0, 0.2f});
  neon.OnGatePassed(5, {1, 0, 0});
  stage.m_app.RunFrames(8);
  EXPECT_FLOAT_EQ(std::get<float>(*strip.GetMaterial()->Values().Find("_Progression")), 1.2f);
  const Colour seen = stage.Around(stage.Draw(), {0, 2, -0.5f});
  EXPECT_GT(seen.r, seen.g + 0.2f);
}

TEST(ArenaLightsTest, SpotLightMatricesAreInverse) {
  EffectStage stage;
  Light& spot = *stage.Add<Light>({{1, 5, 2}, Quat::FromEuler(60, 30, 0)});
  const auto matrices = ShadowUtils::ExtractSpotLightData(spot);
  const Vec3 point = spot.GetNode().Position() + spot.GetNode().Forward() * 4;
  const Vec4 inMap = matrices.m_worldToShadow * Vec4{point.x, point.y, point.z, 1};
  EXPECT_NEAR(inMap.x / inMap.w, 0.5f, 1e-4);
  const Vec4 back = matrices.m_inverseViewProjection * Vec4{0, 0, inMap.z / inMap.w, 1};
  EXPECT_LT(Distance(back.Xyz() / back.w, point), 1e-3f);
}

TEST(EnvironmentUtilitiesTest, MergedMeshesKeepVerticesAndColours) {
  const Mesh source(MeshData{.m_positions = {{0, 0, 0}, {1, 0, 0}, {0, 1, 0}, {1, 1, 0}}, .m_indices = {0, 1, 2}});
  MeshReplicateAndBake baker(source);
  baker.AddInstance({});
  baker.AddInstance(Mat4::FromPose({5, 0, 0}, {}), Colour::Black);
  const std::unique_ptr<Mesh> baked = baker.Finalize();
  EXPECT_EQ(baked->Data().m_indices, (std::vector<uint32_t>{0, 1, 2, 4, 5, 6}));
  EXPECT_EQ(baked->Data().m_positions.at(5), (Vec3{6, 0, 0}));
  EXPECT_EQ(baked->Data().m_colours.at(3), Colour::White);
  EXPECT_EQ(baked->Data().m_colours.at(4), Colour::Black);
}

}  // namespace
