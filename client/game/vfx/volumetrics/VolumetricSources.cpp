#include "client/game/vfx/volumetrics/VolumetricSources.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

Vec3 VolumetricLight::ColorIntensity() const {
  return ToLinear(m_engineLight->m_colour, m_engineLight->m_brightness * m_intensityToLumensFactor).Xyz();
}

void VolumetricLight::Validate() {
  m_intensityToLumensFactor = Max(m_intensityToLumensFactor, 0);
  m_spotInnerAngle = Clamp(m_spotInnerAngle, 0, m_engineLight->m_angle - 1);
  m_spotNearFadeStart = Clamp(m_spotNearFadeStart, 0, m_engineLight->m_range);
  m_spotNearFadeSpan = Clamp(m_spotNearFadeSpan, 0, m_engineLight->m_range - m_spotNearFadeStart);
}

void VolumetricLight::WhenEnabled() {
  ZanterBehaviour::WhenEnabled();
  m_engineLight = GetNode().Find<Light>();
  if (!m_engineLight || Type() == Light::Kind::Sun) return;
  Validate();
  VolumetricManager::AddLight(*this);
}

void VolumetricLight::WhenDisabled() {
  ZanterBehaviour::WhenDisabled();
  VolumetricManager::RemoveLight(*this);
}

void VolumetricLight::OnDestroying() { VolumetricManager::RemoveLight(*this); }

void VolumetricLight::Describe(Schema<VolumetricLight>& schema) {
  using T = VolumetricLight;
  schema.Fields<&T::m_intensityToLumensFactor, &T::m_spotInnerAngle, &T::m_spotNearFadeStart, &T::m_spotNearFadeSpan>();
}

void VolumetricAreaLight::GenerateCorners() {
  const Vec3 at = GetNode().Position(), right = GetNode().Right() * (m_width / 2), up = GetNode().Up() * (m_height / 2);
  m_corners = {at - right - up, at + right - up, at + right + up, at - right + up};
}

void VolumetricAreaLight::WhenLoaded() {
  m_luminance = Max(m_luminance, 0);
  m_width = Max(m_width, 0.1f);
  m_height = Max(m_height, 0.1f);
  m_nearFadeStart = Max(m_nearFadeStart, 0);
  m_nearFadeSpan = Max(m_nearFadeSpan, 0.1f);
}

void VolumetricAreaLight::WhenEnabled() {
  ZanterBehaviour::WhenEnabled();
  GenerateCorners();
  VolumetricManager::AddAreaLight(*this);
}

void VolumetricAreaLight::WhenDisabled() {
  ZanterBehaviour::WhenDisabled();
  VolumetricManager::RemoveAreaLight(*this);
}

void VolumetricAreaLight::OnDestroying() { VolumetricManager::RemoveAreaLight(*this); }

void VolumetricAreaLight::Describe(Schema<VolumetricAreaLight>& schema) {
  using T = VolumetricAreaLight;
  schema.Fields<&T::m_luminance, &T::m_color, &T::m_roughness, &T::m_width, &T::m_height, &T::m_nearFadeStart,
                &T::m_nearFadeSpan>();
}

void VolumetricShape::WhenLoaded() {
  m_radius = Max(m_radius, 0.1f);
  m_absorptionCoefficient = Max(m_absorptionCoefficient, 0);
  m_scatteringCoefficient = Max(m_scatteringCoefficient, Vec3());
}

void VolumetricShape::WhenEnabled() {
  ZanterBehaviour::WhenEnabled();
  VolumetricManager::AddShape(*this);
}

void VolumetricShape::WhenDisabled() {
  ZanterBehaviour::WhenDisabled();
  VolumetricManager::RemoveShape(*this);
}

void VolumetricShape::OnDestroying() { VolumetricManager::RemoveShape(*this); }

void VolumetricShape::Describe(Schema<VolumetricShape>& schema) {
  using T = VolumetricShape;
  schema.Fields<&T::m_radius, &T::m_absorptionCoefficient, &T::m_scatteringCoefficient>();
}

}  // namespace Zanter
