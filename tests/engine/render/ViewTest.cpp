#include "engine/app/TestApp.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

constexpr Vec2 Screen{1280, 720};

/// The tolerance is smaller than a pixel.
void ExpectNear(Vec3 a, Vec3 b, const char* what) {
  EXPECT_LT(Distance(a, b), 0.002f * Max(1, b.Length())) << what << ": " << a.x << ", " << a.y << ", " << a.z;
}

TEST(ViewTest, ConvertsPointsInBothDirections) {
  const Mat4 perspective = Mat4::Perspective(90, Screen.x / Screen.y, 0.1f, 100);
  const Mat4 flat = Mat4::Orthographic(-16, 16, -9, 9, 0.1f, 100);
  const Pose turned{{10, 2, -5}, Quat::FromEuler(0, 90, 0)};  // looks along the x axis
  const struct {
    const char* m_what;
    Pose m_camera;
    Mat4 m_projection;
    Vec3 m_world, m_viewport;
  } cases[] = {
      {"straight ahead", {}, perspective, {0, 0, 5}, {0.5f, 0.5f, 5}},
      {"the upper edge", {}, perspective, {0, 5, 5}, {0.5f, 1, 5}},
      {"the right edge", {}, perspective, {10 * Screen.x / Screen.y, 0, 10}, {1, 0.5f, 10}},
      {"behind, mirrored", {}, perspective, {0, 2.5f, -5}, {0.5f, 0.25f, -5}},
      {"turned: forward is x, right is -z", turned, perspective, {14, 2, -5 - 4 * Screen.x / Screen.y}, {1, 0.5f, 4}},
      {"without perspective", {}, flat, {16, -9, 50}, {1, 0, 50}},
  };
  for (const auto& c : cases) {
    const View view = View::From(c.m_camera, c.m_projection, Screen);
    ExpectNear(view.ToViewport(c.m_world), c.m_viewport, c.m_what);
    ExpectNear(view.FromViewport(c.m_viewport), c.m_world, c.m_what);
    ExpectNear(view.FromScreen(view.ToScreen(c.m_world)), c.m_world, c.m_what);
    const Vec3 pixel = view.ToScreen(c.m_world);
    const Ray ray = view.RayThrough({pixel.x, pixel.y});
    ExpectNear(Cross((c.m_world - ray.m_origin).Normalized(), ray.m_direction), {}, c.m_what);
  }
}

TEST(ViewTest, FrustumPlanesFaceInwards) {
  const View view = View::From({{0, 0, -10}}, Mat4::Perspective(90, 1, 1, 100), {100, 100});
  const std::array planes = view.Planes();
  const Vec3 beyond[] = {{-12, 0, 0}, {12, 0, 0}, {0, -12, 0}, {0, 12, 0}, {0, 0, -9.5f}, {0, 0, 91}};
  for (size_t side = 0; side < planes.size(); ++side) {
    for (size_t i = 0; i < planes.size(); ++i) {
      EXPECT_EQ(planes[i].Distance(beyond[side]) < 0, i == side) << "plane " << i << ", point beyond " << side;
    }
  }
  const Frustum frustum(view);
  EXPECT_TRUE(frustum.MaySee(Bounds::Around({13, 0, 0}, {8, 1, 1})));
  EXPECT_FALSE(frustum.MaySee(Bounds::Around({15, 0, 0}, {4, 1, 1})));
}

TEST(ViewTest, DegenerateViewsReturnNoNaN) {
  for (const Mat4& projection : {Mat4::Zero(), Mat4::Perspective(60, 1, 0.1f, 100)}) {
    const View view = View::From({}, projection, {});
    for (const Vec3 point : {Vec3{}, Vec3{1, 1, 0}, Vec3{1e18f, 0, 0}}) {
      EXPECT_TRUE(view.ToViewport(point).IsFinite());
      EXPECT_TRUE(view.FromViewport(point).IsFinite());
      EXPECT_TRUE(view.FromScreen(point).IsFinite());
      EXPECT_TRUE(view.RayThrough({point.x, point.y}).m_direction.IsFinite());
    }
  }
}

TEST(ViewTest, GpuDepthRangesFromZeroToOne) {
  const Mat4 gpu = ToGpu(Mat4::Perspective(60, 1, 0.5f, 50));
  for (const auto& [distance, depth] : {std::pair{0.5f, 0.0f}, {50.0f, 1.0f}}) {
    const Vec4 clip = gpu * Vec4{0, 0, -distance, 1};
    EXPECT_NEAR(clip.z / clip.w, depth, 1e-5f);
  }
}

TEST(ViewTest, UsesTheTargetsAspectRatioOrTheGivenProjection) {
  TestApp app;
  Camera& camera = *app.GetWorld().Create("Camera")->Add<Camera>();
  EXPECT_EQ(camera.GetView().m_pixels, Screen);
  Texture portrait(100, 200);
  camera.m_target = &portrait;
  camera.m_fieldOfView = 90;
  ExpectNear(camera.GetView().ToScreen({0.5f, 1, 1}), {100, 200, 1}, "the corner");
  camera.m_projection = Mat4::Orthographic(0, 1, 0, 1, 0.1f, 10);
  ExpectNear(camera.GetView().ToScreen({1, 1, 1}), {100, 200, 1}, "the corner of its own projection");
}

}  // namespace
