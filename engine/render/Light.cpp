#include "engine/render/Light.h"

#include "engine/render/Renderer.h"
#include "engine/type/Schema.h"

namespace Engine {

Vec4 ToLinear(Colour c, float brightness) {
  const auto linear = [&](float s) { return s * (s * (s * 0.305306011f + 0.682171111f) + 0.012522878f) * brightness; };
  return {linear(c.r), linear(c.g), linear(c.b), 1};
}

void Light::WhenEnabled() { Renderer::Of(GetWorld()).m_lights.push_back(this); }
void Light::WhenDisabled() { std::erase(Renderer::Of(GetWorld()).m_lights, this); }

void Light::Describe(Schema<Light>& s) {
  s.Fields<&Light::m_kind, &Light::m_colour, &Light::m_brightness, &Light::m_range, &Light::m_angle,
           &Light::m_castsShadow, &Light::m_shadowStrength, &Light::m_shadowNear>();
}

void Sky::WhenEnabled() { Renderer::Of(GetWorld()).m_skies.push_back(this); }
void Sky::WhenDisabled() { std::erase(Renderer::Of(GetWorld()).m_skies, this); }

void Sky::Describe(Schema<Sky>& s) { s.Fields<&Sky::m_above, &Sky::m_horizon, &Sky::m_below, &Sky::m_brightness>(); }

}  // namespace Engine
