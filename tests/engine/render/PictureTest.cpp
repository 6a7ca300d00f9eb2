#include "tests/engine/render/Stage.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

// Where things are in the pictures of these tests.
constexpr Region Top{0, 0.9f, 1, 1}, Middle{0.45f, 0.45f, 0.55f, 0.55f}, Left{0, 0, 0.2f, 0.4f},
    Below{0.45f, 0.2f, 0.55f, 0.3f};

/// Everything that can be switched, and what it must and mustn't change.
TEST(PictureTest, EachFeatureChangesItsOwnRegion) {
  Stage stage;
  Model* box = stage.AddBox({0, 2, 0}, {4, 1, 4}, {0.9f, 0.1f, 0.1f});  // floats before the camera
  Light* lamp = stage.Add<Light>({{0, 0.5f, -3}});
  lamp->m_range = 3;
  lamp->m_brightness = 4;
  lamp->SetEnabled(false);
  EffectVolume effects;
  stage.m_camera->m_effects = &effects;
  RenderSettings& settings = stage.GetRenderer().m_settings;

  const struct {
    const char* m_what;
    std::function<void(bool)> m_switch;
    Region m_changes;
    float m_by;  // how much brighter it gets there
    Region m_stays;
  } cases[] = {
      {"sun", [&](bool on) { stage.m_sun->SetEnabled(on); }, Left, 0.2f, Top},
      {"shadow", [&](bool on) { settings.m_shadowSize = on ? 512 : 0; }, {0.4f, 0.3f, 0.6f, 0.35f}, -0.1f, Left},
      {"model", [&](bool on) { box->SetEnabled(on); }, Middle, -0.1f, Top},
      {"lamp", [&](bool on) { lamp->SetEnabled(on); }, Below, 0.1f, Top},
      {"exposure", [&](bool on) { effects.m_exposure = on ? 2 : 1; }, Left, 0.1f, {0, 0, 0, 0}},
  };
  for (const auto& c : cases) {
    c.m_switch(false);
    const Picture off = stage.Draw();
    c.m_switch(true);
    const Picture on = stage.Draw();
    const float change = Brightness(MeanOf(on, c.m_changes)) - Brightness(MeanOf(off, c.m_changes));
    EXPECT_GT(change / c.m_by, 1) << c.m_what << " changes its region by " << change;
    if (c.m_stays.m_top > 0) {
      EXPECT_NEAR(Brightness(MeanOf(on, c.m_stays)), Brightness(MeanOf(off, c.m_stays)), 0.01f) << c.m_what;
    }
    c.m_switch(std::string_view(c.m_what) != "lamp" && std::string_view(c.m_what) != "exposure");
  }
}

TEST(PictureTest, NothingStaysOnTheGpu) {
  Stage stage;
  const auto load = [&] {
    Mesh mesh(Shapes::Box());
    Texture picture(Picture{2, 2, Buffer(16, 128)});
    Texture target(64, 64);
    const Ref<Node> scene = stage.GetWorld().Create("Scene");
    Model* model = scene->AddChild("Box")->Add<Model>();
    model->SetMesh(&mesh);
    model->OwnMaterial().Set("picture", Ref<Texture>(&picture));
    scene->AddChild("Camera")->Add<Camera>()->m_target = &target;
    stage.m_app.RunFrames(2);
    DestroyNow(*scene);
  };
  load();
  stage.m_camera->SetEnabled(false);
  stage.m_app.RunFrames(400);  // what isn't drawn any more stays for a while
  stage.m_app.Mark();
  for (int i = 0; i < 10; ++i) load();
  stage.m_app.RunFrames(400);
  EXPECT_EQ(stage.m_app.Growth(), "");
}

}  // namespace
