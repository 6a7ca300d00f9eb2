#pragma once
#include "engine/app/TestApp.h"
#include "engine/device/Device.h"
#include "engine/geometry/Mesh.h"
#include "engine/geometry/Shapes.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"

#include <cmath>

namespace Engine {

/// A part of a picture. The coordinates run from 0 to 1, from the lower left.
struct Region {
  float m_left, m_bottom, m_right, m_top;
};

/// Returns the average colour of a region, with components from 0 to 1.
inline Colour MeanOf(const Picture& picture, const Region& region) {
  double sum[4] = {}, count = 0;
  const int top = int(std::lround((1 - region.m_top) * float(picture.m_height)));
  const int bottom = int(std::lround((1 - region.m_bottom) * float(picture.m_height)));
  const int left = int(std::lround(region.m_left * float(picture.m_width)));
  const int right = int(std::lround(region.m_right * float(picture.m_width)));
  for (int y = top; y < bottom; ++y) {
    for (int x = left; x < right; ++x, ++count) {
      for (size_t i = 0; i < 4; ++i) sum[i] += picture.m_pixels[4 * size_t(y * picture.m_width + x) + i];
    }
  }
  const auto mean = [&](double s) { return float(s / count / 255); };
  return {mean(sum[0]), mean(sum[1]), mean(sum[2]), mean(sum[3])};
}
inline float Brightness(Colour c) { return (c.r + c.g + c.b) / 3; }

/// A small scene for rendering tests: a camera in front of a grey floor, with the sun in the south. The lower half of
/// the picture shows the floor, the upper half the sky. Tests add their own objects.
struct Stage {
  TestApp m_app;
  Mesh m_box{Shapes::Box()};
  Camera* m_camera = nullptr;
  Light* m_sun = nullptr;

  explicit Stage(const std::filesystem::path& content = {}) : m_app({.m_content = content, .m_draws = true}) {
    m_app.GetDevice().SetScreen({320, 180}, false);
    GetRenderer().m_settings.m_shadowSize = 512;
    GetWorld().AddScene("Stage", std::make_unique<Node>("Stage"));
    m_camera = Add<Camera>({{0, 2, -10}});
    m_sun = Add<Light>({{}, Quat::FromEuler(45, 0, 0)});
    m_sun->m_kind = Light::Kind::Sun;
    m_sun->m_brightness = 2;
    Add<Sky>({});
    AddBox({0, -0.5f, 40}, {200, 1, 100}, {0.5f, 0.5f, 0.5f});
  }
  World& GetWorld() { return m_app.GetWorld(); }
  Renderer& GetRenderer() { return Renderer::Of(GetWorld()); }

  template <class T> T* Add(const Pose& pose) { return GetWorld().Create("Prop", {.m_pose = pose})->template Add<T>(); }
  Model* AddBox(Vec3 at, Vec3 size, Colour colour) {
    Model* model = Add<Model>({at, {}, size});
    model->SetMesh(&m_box);
    model->OwnMaterial().Set("colour", colour);
    return model;
  }
  Picture Draw() {
    m_app.Frame();
    return GetRenderer().Capture().value();
  }
};

}  // namespace Engine
