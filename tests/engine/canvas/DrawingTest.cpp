#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/drawing/Painter.h"
#include "engine/canvas/drawing/QuadList.h"
#include "engine/canvas/text/Label.h"
#include "engine/render/Texture.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

/// A red box of 100 × 100 pixels on a black background, 100 pixels from the lower left corner.
struct DrawingTest : testing::Test {
  SteppedClock m_clock;
  World m_world{m_clock};
  Canvases& m_canvases = Canvases::Of(m_world);
  Ref<Node> m_canvas = m_world.Create("Canvas");
  Node* m_box = nullptr;
  Image* m_image = nullptr;

  DrawingTest() {
    m_canvas->Add<Canvas>();
    m_box = m_canvas->AddChild("Box");
    RectTransform* transform = m_box->Add<RectTransform>();
    transform->m_anchorMin = transform->m_anchorMax = {};
    transform->m_offset = {150, 150};
    m_image = m_box->Add<Image>();
    m_image->m_tint = {1, 0, 0};
  }

  /// Returns the amount of red in each quarter of the box and around it, in percent of a quarter: lower left, lower
  /// right, upper left, upper right, outside.
  std::string Reds() {
    m_canvases.Layout();
    Picture picture{300, 300, Buffer(300 * 300 * 4)};
    Paint(m_canvases, picture);
    double sums[5] = {};
    for (int y = 0; y < 300; ++y) {
      for (int x = 0; x < 300; ++x) {
        const bool isInside = x >= 100 && x < 200 && y >= 100 && y < 200;
        sums[isInside ? (x >= 150) + 2 * (y >= 150) : 4] += picture.m_pixels[size_t((299 - y) * 300 + x) * 4] / 255.0;
      }
    }
    std::string text;
    for (const double sum : sums) text += std::to_string(int(std::lround(sum / 25))) + " ";
    return text;
  }
};

TEST_F(DrawingTest, ImagesFillFromAnySide) {
  using From = Image::FillFrom;
  const struct {
    float fill;
    From from;
    const char* reds;
  } cases[] = {
      {1, From::Left, "100 100 100 100 0 "},     {0, From::Left, "0 0 0 0 0 "},
      {0.5f, From::Left, "100 0 100 0 0 "},      {0.75f, From::Right, "50 100 50 100 0 "},
      {0.5f, From::Bottom, "100 100 0 0 0 "},    {0.25f, From::Top, "0 0 50 50 0 "},
      {0.25f, From::Radial, "0 0 0 100 0 "},     {0.125f, From::Radial, "0 0 0 49 0 "},
      {0.625f, From::Radial, "51 100 0 100 0 "}, {1, From::Radial, "100 100 100 100 0 "},
  };
  for (const auto& [fill, from, reds] : cases) {
    m_image->m_fill = fill;
    m_image->m_fillFrom = from;
    EXPECT_EQ(Reds(), reds) << fill << " from " << NameOf(from);
  }
}

TEST_F(DrawingTest, ClippingWorksForAllShapesAndPositions) {
  Node* frame = m_canvas->AddChild("Frame");
  RectTransform* transform = frame->Add<RectTransform>();
  transform->m_anchorMin = transform->m_anchorMax = {};
  transform->m_offset = {150, 150};
  transform->m_size = {50, 150};
  frame->Add<Clip>();
  m_canvases.Layout();
  m_box->SetParent(*frame);
  EXPECT_EQ(Reds(), "50 50 50 50 0 ");
  m_box->SetLocalRotation(Quat::FromEuler(0, 0, 45));
  EXPECT_EQ(Reds(), "50 50 50 50 34 ") << "its corners stand out above and below";
}

TEST_F(DrawingTest, OpacityFadesAndTintsAreMultiplied) {
  m_canvas->Add<Group>()->m_opacity = 0.5f;
  EXPECT_EQ(Reds(), "50 50 50 50 0 ");
  m_image->Fade(Colour::White.WithAlpha(0), 2);
  m_clock.Advance(1);
  m_world.Frame();
  m_clock.Advance(1);
  m_world.Frame();
  EXPECT_EQ(Reds(), "25 25 25 25 0 ");
  m_clock.Advance(1);
  m_world.Frame();
  EXPECT_EQ(Reds(), "0 0 0 0 0 ");
}

/// Draws everything a second time in another place.
class Shadow : public Component, public IQuadEffect {
  void Change(QuadList& quads, const RectTransform&) override {
    const size_t count = quads.m_pieces.size();
    for (size_t i = 0; i < count; ++i) {
      QuadList::Piece piece = quads.m_pieces[i];
      for (QuadVertex& vertex : piece.m_quad) vertex.m_position += Vec2{0, 50};
      quads.m_pieces.push_back(piece);
    }
  }
};

TEST_F(DrawingTest, QuadEffectsModifyTheVertices) {
  m_box->Add<Shadow>();
  EXPECT_EQ(Reds(), "100 100 100 100 200 ");
}

TEST_F(DrawingTest, BordersOfSpritesKeepTheirSize) {
  // The picture has 10 × 10 pixels. It is black with a red frame that is two pixels wide.
  Picture picture{10, 10, Buffer(400)};
  for (size_t i = 0; i < 100; ++i) {
    const size_t x = i % 10, y = i / 10;
    picture.m_pixels[i * 4] = x < 2 || y < 2 || x >= 8 || y >= 8 ? 255 : 0;
    picture.m_pixels[i * 4 + 3] = 255;
  }
  Texture texture(picture);
  Sprite sprite;
  sprite.m_texture = &texture;
  sprite.m_borders = {3, 3, 3, 3};
  m_image->m_sprite = &sprite;
  m_image->m_tint = {};
  // Percentage of red pixels in a quarter of the image: 50 × 50 pixels with the frame on two sides.
  const int frame = 100 - 48 * 48 / 25;
  EXPECT_NEAR(std::stoi(Reds()), frame, 2);
  m_image->m_sprite = {};
  m_image->m_texture = &texture;
  EXPECT_NEAR(std::stoi(Reds()), 100 - 30 * 30 / 25, 2);
}

TEST_F(DrawingTest, WorldSpaceCanvasesAreDrawnAndHitThroughACamera) {
  /// Looks along the z axis from a distance of 10 m. One metre has 100 pixels at any distance.
  struct Camera : Component, ICanvasCamera {
    Ray RayThrough(Vec2 pixel) const override { return {{pixel.x / 100, pixel.y / 100, -10}, Vec3::Forward}; }
    Vec3 ToScreen(Vec3 point) const override { return {point.x * 100, point.y * 100, point.z + 10}; }
  };
  Canvas& canvas = *m_canvas->Find<Canvas>();
  canvas.m_space = Canvas::Space::World;
  m_canvas->SetLocalPose({{1, 1, 0}, Quat::FromEuler(0, 60, 0), Vec3{0.01f, 0.01f, 1}});
  m_canvas->Find<RectTransform>()->m_pivot = {};
  m_box->Find<RectTransform>()->m_offset = {50, 50};
  EXPECT_EQ(Reds(), "0 0 0 0 0 ");
  canvas.m_camera = m_canvas->Add<Camera>();
  EXPECT_EQ(Reds(), "100 0 100 0 0 ") << "turned by 60 degrees, it is half as wide";
  EXPECT_EQ(m_canvases.HitAt({145, 110}).m_transform, m_box->Find<RectTransform>());
  EXPECT_EQ(m_canvases.HitAt({155, 110}).m_transform, nullptr);
}

}  // namespace
