#include "tests/engine/render/Stage.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/drawing/Painter.h"
#include "engine/canvas/text/Label.h"
#include "engine/render/Line.h"
#include "engine/type/Enum.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>

using namespace Engine;

namespace {

// Parts of the pictures in these tests.
constexpr Region Top{0, 0.9f, 1, 1}, Middle{0.45f, 0.45f, 0.55f, 0.55f}, Left{0, 0, 0.2f, 0.4f},
    Below{0.45f, 0.2f, 0.55f, 0.3f};

/// Tests each feature that can be switched, with the region that it must change. All other regions must stay the same.
TEST(PictureTest, EachFeatureChangesItsOwnRegion) {
  Stage stage;
  RenderSettings& settings = stage.GetRenderer().m_settings;
  PostProcessing effects;
  stage.m_camera->m_postProcessing = &effects;
  Model* box = stage.AddBox({0, 2, 0}, {4, 1, 4}, {0.9f, 0.1f, 0.1f});  // floats in front of the camera

  const auto add = [&](auto* component) {
    component->SetEnabled(false);
    return component;
  };
  Light* lamp = add(stage.Add<Light>({{0, 0.5f, -3}}));
  lamp->m_range = 3;
  lamp->m_brightness = 4;
  Light* spot = add(stage.Add<Light>({{0, 4, -3}, Quat::FromEuler(90, 0, 0)}));
  spot->m_kind = Light::Kind::Spot;
  spot->m_angle = 30;
  spot->m_brightness = 40;
  const Material decal("lit", Blend::Decal), transparent("unlit", Blend::Transparent), glow("unlit", Blend::Additive);
  const auto addOf = [&](const Material& material, Vec3 at, Vec3 size, Colour colour) {
    Model* model = add(stage.AddBox(at, size, colour));
    model->SetMaterial(const_cast<Material*>(&material));
    model->SetValue("colour", colour);
    return model;
  };
  Model* marking = addOf(decal, {0, 0, -3}, {3, 0.01f, 2}, Colour::Black);
  Model* pane = addOf(transparent, {0, 4, 0}, {20, 2, 0.1f}, {0, 0, 0, 0.5f});
  Model* swept = addOf(glow, {0, 2, -2}, {2, 0.5f, 0.1f}, {0.3f, 0.3f, 0.3f});
  Line* line = add(stage.Add<Line>({}));
  line->SetPoints({{-10, 1, 0}, {10, 1, 0}});
  line->m_width = 0.5f;
  line->m_colours = {Colour::Black};
  line->m_castsShadow = false;

  constexpr Region nothing{};
  const auto enable = [](auto* component) { return [component](bool on) { component->SetEnabled(on); }; };
  const struct {
    const char* m_what;
    std::function<void(bool)> m_switch;
    bool m_isOnBefore;
    Region m_changes;
    float m_by;  // minimum increase of the brightness in this region
    Region m_stays;
  } cases[] = {
      {"sun", enable(stage.m_sun), true, Left, 0.2f, Top},
      {"shadow", [&](bool on) { settings.m_shadowSize = on ? 512 : 0; }, true, {0.4f, 0.3f, 0.6f, 0.35f}, -0.1f, Left},
      {"model", enable(box), true, Middle, -0.1f, Top},
      {"detail", [&](bool on) { box->m_shownFrom = on ? 0 : 50; }, true, Middle, -0.1f, Top},
      {"lamp", enable(lamp), false, Below, 0.1f, Top},
      {"spot", enable(spot), false, Below, 0.1f, Left},
      {"decal", enable(marking), false, Below, -0.3f, Left},
      {"transparent", enable(pane), false, {0.4f, 0.65f, 0.6f, 0.68f}, -0.15f, Middle},
      {"glow", enable(swept), false, Middle, 0.02f, Left},
      {"line", enable(line), false, {0, 0.41f, 0.2f, 0.42f}, -0.2f, Top},
      {"exposure", [&](bool on) { effects.m_exposure = on ? 2 : 1; }, false, Left, 0.1f, nothing},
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
    c.m_switch(c.m_isOnBefore);
  }
}

constexpr Colour Red{1, 0, 0}, Green{0, 1, 0};

/// Objects marked as "foremost" are drawn in front of walls, and lit as if the wall weren't there.
TEST(PictureTest, ForemostObjectsAreInFrontOfWalls) {
  Stage stage;
  Model* foremost = stage.AddBox({0, 2, 0}, {2, 2, 2}, Red);
  const Colour alone = MeanOf(stage.Draw(), Middle);
  Model* wall = stage.AddBox({0, 2, -3}, {20, 20, 0.1f}, Green);
  wall->m_castsShadow = false;
  EXPECT_GT(MeanOf(stage.Draw(), Middle).g, 0.3f);
  foremost->SetValue("foremost", 1.0f);
  const Colour seen = MeanOf(stage.Draw(), Middle);
  EXPECT_NEAR(seen.r, alone.r, 0.01f);
  EXPECT_NEAR(seen.g, alone.g, 0.01f);
}

/// The result of commands must be visible, whether they run before or after the lighting.
TEST(PictureTest, CommandBuffersDrawAtEachPicturePoint) {
  Stage stage;
  Material opaque("unlit"), transparent("unlit", Blend::Transparent);
  for (Material* material : {&opaque, &transparent}) material->Set("colour", Red);
  const Mat4 transform = Pose{{0, 2, -5}, {}, {2, 2, 0.1f}}.Matrix();
  const Picture before = stage.Draw();
  for (const PicturePoint point : {PicturePoint::BeforeLighting, PicturePoint::AfterLighting,
                                   PicturePoint::AfterTransparent, PicturePoint::BeforeEffects}) {
    CommandBuffer commands;
    commands.Draw(stage.m_box, 0, point == PicturePoint::BeforeLighting ? opaque : transparent,
                  point == PicturePoint::BeforeLighting ? 0 : 2, transform);
    stage.m_camera->At(point).Attach(commands);
    const Colour middle = MeanOf(stage.Draw(), Middle);
    EXPECT_GT(middle.r - middle.g, 0.8f) << NameOf(point);
  }
  // The commands no longer exist, and were detached automatically.
  EXPECT_EQ(stage.Draw().m_pixels, before.m_pixels);
}

TEST(PictureTest, CommandBuffersDrawOnTemporaryTextures) {
  Stage stage;
  Renderer& renderer = stage.GetRenderer();
  Material red("unlit", Blend::Transparent);
  red.Set("colour", Red);
  CommandBuffer commands;
  const Ref<Texture> temporary = commands.Temporary(64, 32);
  commands.SetTargets({temporary});
  commands.Clear(Green);
  const Mat4 left = Pose{{-0.5f, 0, 0}, {}, {1, 2, 1}}.Matrix(), nowhere = Pose{{9, 9, 9}}.Matrix();
  commands.DrawInstanced(stage.m_box, 0, red, 2, std::array{left, nowhere});
  renderer.Run(commands);
  const Picture drawn = renderer.Read(*temporary).value();
  EXPECT_EQ(MeanOf(drawn, {0, 0, 0.5f, 1}), Red);
  EXPECT_EQ(MeanOf(drawn, {0.5f, 0, 1, 1}), Green);
}

/// Commands can read the picture as it is at that point, and write to it.
TEST(PictureTest, CommandBuffersReadAndWriteThePicture) {
  Stage stage;
  Renderer& renderer = stage.GetRenderer();
  const Material copy("copy");
  CommandBuffer commands;
  const Ref<Texture> half = commands.Temporary(160, 90);
  commands.Blit(renderer.GetBuffer(PictureBuffer::Colours), half, copy, 0);
  commands.Blit(half, renderer.GetBuffer(PictureBuffer::Light), copy, 0);
  stage.m_camera->At(PicturePoint::AfterTransparent).Attach(commands);
  stage.AddBox({0, 2, 0}, {4, 2, 1}, Red);
  const Picture drawn = stage.Draw();
  EXPECT_EQ(MeanOf(*renderer.Read(*half), Middle), Red.WithAlpha(0)) << "as the material says: no light, and no glow";
  EXPECT_EQ(MeanOf(drawn, Top), Colour::Black) << "there is no surface";
  EXPECT_GT(MeanOf(drawn, Middle).r, 0.8f);
}

/// One kernel writes a block of cells and the other reads it, like the kernels for light in fog.
TEST(PictureTest, ComputeKernelsWriteTexturesAndBuffers) {
  Stage stage;
  const Shader shader("fog", R"(
layout(local_size_x = 4, local_size_y = 4) in;
uniform vec4 light;
#kernel Write
layout(rgba16f) uniform image3D cells;
void main() {
  ivec3 cell = ivec3(gl_GlobalInvocationID);
  imageStore(cells, cell, cell.z < 2 ? light : vec4(0));
}
#kernel Look
layout(rgba8) uniform image2D target;
uniform sampler3D fog;
void main() {
  ivec2 pixel = ivec2(gl_GlobalInvocationID.xy);
  imageStore(target, pixel, textureLod(fog, vec3(0.5, 0.5, pixel.y < 8 ? 0.25 : 0.75), 0));
})");
  Texture cells(4, 4, 4, Texture::Format::Rgba16F), target(16, 16);
  CommandBuffer commands;
  commands.SetGlobal("light", Vec4{0, 1, 0, 1});
  commands.SetGlobal("cells", Ref<Texture>(&cells));
  commands.Dispatch(shader, shader.FindKernel("Write"), 1, 1, 4);
  commands.SetGlobal("fog", Ref<Texture>(&cells));
  commands.SetGlobal("target", Ref<Texture>(&target));
  commands.Dispatch(shader, shader.FindKernel("Look"), 4, 4, 1);
  stage.GetRenderer().Run(commands);
  const Picture seen = stage.GetRenderer().Read(target).value();
  EXPECT_EQ(MeanOf(seen, {0, 0, 1, 0.5f}), Green);
  EXPECT_EQ(MeanOf(seen, {0, 0.5f, 1, 1}), Colour::Transparent);
}

/// A shader in the content can use the shadows as soon as its file exists. If it can't be compiled, an error is logged.
TEST(PictureTest, ShadersAreLoadedFromContentFiles) {
  const auto content = std::filesystem::path(testing::TempDir()) / ("shaders-" + std::to_string(::getpid()));
  std::filesystem::create_directories(content / "Shaders");
  std::ofstream(content / "Shaders/shade.glsl") << R"(
uniform float x;
#pass Ask fullscreen
#fragment
layout(location = 0) out vec4 result;
void main() { result = vec4(SunShadow(vec3(x, 0, 0), vec3(0, 1, 0)), 0, 0, 1); })";
  std::ofstream(content / "Shaders/broken.glsl") << "#pass Opaque\n#fragment\nvoid main() { nonsense; }";
  Stage stage(content);
  stage.AddBox({0, 2, 0}, {2, 1, 2}, Colour::White);
  Material broken("broken");
  stage.AddBox({5, 2, 0}, {2, 1, 2}, Colour::White)->SetMaterial(&broken);

  Texture white(Picture{1, 1, Buffer(4, 255)}), shaded(4, 4), lit(4, 4);
  Material under("shade"), beside("shade");
  beside.Set("x", -4.0f);
  CommandBuffer commands;
  commands.Blit(&white, &shaded, under, 0);
  commands.Blit(&white, &lit, beside, 0);
  stage.m_sun->GetNode().SetLocalRotation(Quat::FromEuler(90, 0, 0));
  stage.m_sun->m_afterShadow.Attach(commands);
  stage.Draw();
  EXPECT_EQ(MeanOf(*stage.GetRenderer().Read(shaded), {0, 0, 1, 1}).r, 0);
  EXPECT_EQ(MeanOf(*stage.GetRenderer().Read(lit), {0, 0, 1, 1}).r, 1);
  std::filesystem::remove_all(content);
}

TEST(PictureTest, CamerasRenderToTexturesAndOverEachOther) {
  Stage stage;
  constexpr int apart = 5;
  stage.m_camera->m_layers = ~(1u << apart);
  Model* box = stage.AddBox({0, 2, -5}, {1, 1, 1}, Red);
  box->GetNode().SetLayer(apart);

  // A second camera draws an object to a texture that the first camera doesn't show.
  Texture portrait(64, 64);
  Camera* second = stage.Add<Camera>({{0, 2, -8}});
  second->m_layers = 1u << apart;
  second->m_background = Camera::Background::Nothing;
  second->m_target = &portrait;
  const Picture alone = stage.Draw();
  EXPECT_LT(MeanOf(alone, Middle).r - MeanOf(alone, Middle).g, 0.1f);
  const Picture drawn = stage.GetRenderer().Read(portrait).value();
  EXPECT_GT(MeanOf(drawn, Middle).r, 0.5f);
  EXPECT_EQ(MeanOf(drawn, Middle).a, 1);
  EXPECT_EQ(MeanOf(drawn, Top).a, 0);

  // On the screen, the second camera's picture only covers objects behind it.
  second->m_target = nullptr;
  second->m_order = 1;
  const Picture both = stage.Draw();
  EXPECT_GT(MeanOf(both, Middle).r - MeanOf(both, Middle).g, 0.5f);
  EXPECT_EQ(MeanOf(both, Top), MeanOf(alone, Top));

  // A camera that is disabled only draws when its Draw function is called.
  second->SetEnabled(false);
  second->m_target = &portrait;
  box->SetEnabled(false);
  stage.Draw();
  EXPECT_EQ(stage.GetRenderer().Read(portrait)->m_pixels, drawn.m_pixels);
  second->Draw();
  EXPECT_EQ(MeanOf(*stage.GetRenderer().Read(portrait), Middle).a, 0);
}

TEST(PictureTest, SkinnedMeshesFollowTheirBones) {
  Stage stage;
  MeshData data = Shapes::Box({1, 1, 1});
  data.m_bindPoses = {Mat4(), Mat4()};
  for (const Vec3 point : data.m_positions) data.m_weights.push_back({{point.x > 0 ? 1u : 0u}});
  Mesh mesh(data);
  SkinnedModel* skin = stage.Add<SkinnedModel>({{0, 2, -5}});
  skin->SetMesh(&mesh);
  skin->OwnMaterial().Set("colour", Red);
  Node* bone = skin->GetNode().AddChild("Bone");
  skin->SetBones({nullptr, bone});
  constexpr Region right{0.7f, 0.45f, 0.75f, 0.55f};
  EXPECT_LT(MeanOf(stage.Draw(), right).r, 0.8f);
  bone->SetLocalPosition({2, 0, 0});
  const Colour stretched = MeanOf(stage.Draw(), right);
  EXPECT_GT(stretched.r - stretched.g, 0.3f);
}

/// Effects spread light, and the resolution of the scene doesn't move anything in the picture.
TEST(PictureTest, PostProcessingAndRenderScale) {
  Stage stage;
  RenderSettings& settings = stage.GetRenderer().m_settings;
  PostProcessing effects;
  stage.m_camera->m_postProcessing = &effects;
  stage.m_camera->m_background = Camera::Background::Colour;
  stage.m_sun->SetEnabled(false);
  stage.AddBox({0, 4, -5}, {0.5f, 0.5f, 0.5f}, Red)->SetValue("emission", 1.0f);
  constexpr Region beside{0.56f, 0.8f, 0.6f, 0.9f};
  EXPECT_EQ(MeanOf(stage.Draw(), beside), Colour::Black);

  effects.m_bloom = 1;
  EXPECT_GT(MeanOf(stage.Draw(), beside).r, 0.05f);
  settings.m_bloom = false;
  EXPECT_EQ(MeanOf(stage.Draw(), beside), Colour::Black);

  effects.m_motionBlur = 1;
  stage.m_camera->GetNode().SetLocalRotation(Quat::FromEuler(0, 2, 0));
  EXPECT_GT(MeanOf(stage.Draw(), {0.4f, 0.8f, 0.46f, 0.9f}).r, 0.05f);
  const Picture still = stage.Draw();

  settings.m_renderScale = 0.5f;
  const Picture coarse = stage.Draw();
  EXPECT_EQ(coarse.m_width, still.m_width);
  EXPECT_NE(coarse.m_pixels, still.m_pixels);
  for (const Region& region : {Top, Middle, Left, Below, Region{0.4f, 0.8f, 0.5f, 0.9f}}) {
    EXPECT_NEAR(Brightness(MeanOf(coarse, region)), Brightness(MeanOf(still, region)), 0.04f);
  }
}

/// Canvases on the screen and in the world must look as in the software renderer for canvases.
TEST(PictureTest, CanvasesAreDrawnOverThePicture) {
  Stage stage;
  const Picture scene = stage.Draw();
  const auto addCanvas = [&](Canvas::Space space) {
    Canvas* canvas = stage.Add<Canvas>({{0, 2, 0}, Quat::FromEuler(0, 30, 0), {0.02f, 0.02f, 1}});
    canvas->m_space = space;
    canvas->m_referenceSize = {};
    canvas->m_camera = stage.m_camera;
    return &canvas->GetNode();
  };
  const auto addElement = [](Node* canvas, Vec2 anchor, Vec2 size) {
    Node* node = canvas->AddChild("Element");
    RectTransform* transform = node->Add<RectTransform>();
    transform->m_anchorMin = transform->m_anchorMax = anchor;
    transform->m_size = size;
    return node;
  };
  Node* screen = addCanvas(Canvas::Space::Screen);
  Texture arrow(Picture{2, 2, {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 0, 0, 0, 0}});
  Image* image = addElement(screen, {0.2f, 0.7f}, {80, 40})->Add<Image>();
  image->m_texture = &arrow;
  addElement(screen, {0.75f, 0.3f}, {120, 60})->Add<Label>()->SetText("<b>Skate</b> or <#FF0000>die");
  addElement(addCanvas(Canvas::Space::World), {0.5f, 0.5f}, {200, 100})->Add<Image>()->m_tint = {1, 1, 0, 0.5f};

  const Picture drawn = stage.Draw();
  Picture marking = scene;
  Paint(Canvases::Of(stage.GetWorld()), marking);
  EXPECT_NE(drawn.m_pixels, scene.m_pixels);
  for (float x = 0; x < 1; x += 0.05f) {
    for (float y = 0; y < 1; y += 0.05f) {
      const Region region{x, y, x + 0.05f, y + 0.05f};
      const Colour one = MeanOf(drawn, region), other = MeanOf(marking, region);
      EXPECT_NEAR(one.r, other.r, 0.03f) << x << ", " << y;
      EXPECT_NEAR(one.g, other.g, 0.03f) << x << ", " << y;
      EXPECT_NEAR(one.b, other.b, 0.03f) << x << ", " << y;
    }
  }
}

TEST(PictureTest, UnusedGpuObjectsAreDeleted) {
  Stage stage;
  const auto load = [&] {
    Mesh mesh(Shapes::Box());
    Texture picture(Picture{2, 2, Buffer(16, 128)});
    Texture target(64, 64);
    const Ref<Node> scene = stage.GetWorld().Create("Scene");
    Model* model = scene->AddChild("Box")->Add<Model>();
    model->SetMesh(&mesh);
    model->OwnMaterial().Set("colourMap", Ref<Texture>(&picture));
    scene->AddChild("Camera")->Add<Camera>()->m_target = &target;
    stage.m_app.RunFrames(2);
    DestroyNow(*scene);
  };
  load();
  stage.m_camera->SetEnabled(false);
  stage.m_app.RunFrames(400);  // the renderer keeps unused objects for some time
  stage.m_app.Mark();
  for (int i = 0; i < 10; ++i) load();
  stage.m_app.RunFrames(400);
  EXPECT_EQ(stage.m_app.Growth(), "");
}

TEST(PictureTest, ResizingTheWindowNeedsLittleMemory) {
  Stage stage;
  const auto resize = [&](int from, int frames) {
    for (int i = 0; i < frames; ++i) {
      stage.m_app.GetDevice().SetScreen({from + i, 180}, false);
      stage.m_app.RunFrames(1);
    }
    return stage.GetRenderer().CountGpuObjects();
  };
  const size_t before = resize(320, 10);
  EXPECT_LE(resize(330, 100), before);
}

}  // namespace
