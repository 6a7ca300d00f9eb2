#pragma once
#include "base/core/ZanterBehaviourManagerWrapper.h"
#include "client/root/ClientTypes.h"
#include "engine/type/Types.h"
#include "tests/engine/render/Stage.h"

/// The engine's stage, with the game's types and update loop and access to its files.
struct EffectStage : Engine::Stage {
  EffectStage() {
    Zanter::AddClientTypes(Engine::g_types);
    Add<Zanter::ZanterBehaviourManagerWrapper>({});
  }
  template <class T> Engine::Ref<T> Load(std::string_view path) { return m_app.GetContent().Load<T>(path); }

  /// Removes the light of sun and sky.
  void Darken() {
    m_sun->SetEnabled(false);
    m_camera->m_background = Engine::Camera::Background::Colour;
    for (const auto& sky : m_camera->GetNode().Parent()->FindAll<Engine::Sky>()) sky->m_brightness = 0;
  }
  /// Returns the average colour of the pixels around a point of the world.
  Engine::Colour Around(const Engine::Picture& picture, Engine::Vec3 point) const {
    const Engine::Vec3 at = m_camera->GetView().ToViewport(point);
    return MeanOf(picture, {at.x - 0.004f, at.y - 0.007f, at.x + 0.004f, at.y + 0.007f});
  }
};

/// Returns the peak signal-to-noise ratio of two pictures' colours in decibels. Only pixels for which `counts(pixel)`
/// returns true are compared.
template <class F> double Psnr(const Engine::Picture& a, const Engine::Picture& b, F counts) {
  double sum = 0, values = 0;
  for (size_t pixel = 0; 4 * pixel < a.m_pixels.size(); ++pixel) {
    if (!counts(pixel)) continue;
    for (size_t i = 4 * pixel; i < 4 * pixel + 3; ++i, ++values) sum += std::pow(a.m_pixels[i] - b.m_pixels.at(i), 2);
  }
  return 10 * std::log10(255 * 255 / std::max(sum / values, 1e-6));
}
inline double Psnr(const Engine::Picture& a, const Engine::Picture& b) {
  return Psnr(a, b, [](size_t) { return true; });
}
