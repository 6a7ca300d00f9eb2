// Components that VolumetricRenderer renders: lights and fog. It gets them from VolumetricManager.
#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/render/Light.h"

#include <algorithm>
#include <array>
#include <vector>

namespace Zanter {

/// Makes the spot or point light on its node visible in air and fog.
class VolumetricLight : public ZanterBehaviourEditor {
public:
  Ref<Light> EngineLight() const { return m_engineLight; }
  Light::Kind Type() const { return m_engineLight->m_kind; }
  bool Shadow() const { return m_engineLight->m_castsShadow; }
  /// Returns colour times intensity in lumens.
  Vec3 ColorIntensity() const;

  float m_intensityToLumensFactor = 600;
  float m_spotInnerAngle = 10;                            // full angle of the cone with maximum intensity, in degrees
  float m_spotNearFadeStart = 0, m_spotNearFadeSpan = 0;  // in metres from the light

  static void Describe(Schema<VolumetricLight>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnDestroying() override;
  void WhenEnabled() override;
  void WhenDisabled() override;
  void Validate();

  Ref<Light> m_engineLight;
};

/// A rectangular light that only illuminates air and fog, in the forward direction of its node.
class VolumetricAreaLight : public ZanterBehaviourEditor {
public:
  /// Returns the corners in world space: lower left, lower right, upper right, upper left.
  const std::array<Vec3, 4>& Corners() const { return m_corners; }
  void GenerateCorners();

  float m_luminance = 1500;
  Colour m_color;
  float m_roughness = 0.5f;
  float m_width = 2, m_height = 2;
  float m_nearFadeStart = 0, m_nearFadeSpan = 0.2f;

  static void Describe(Schema<VolumetricAreaLight>& schema);

private:
  void WhenLoaded() override;
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnDestroying() override;
  void OnUpdate(float) override { GenerateCorners(); }
  void WhenEnabled() override;
  void WhenDisabled() override;

  std::array<Vec3, 4> m_corners;
};

/// A sphere of fog. The scale of its node can stretch it into an ellipsoid.
class VolumetricShape : public ZanterBehaviourEditor {
public:
  float m_radius = 5;
  float m_absorptionCoefficient = 0.1f;  // per metre, in addition to that of the air
  Vec3 m_scatteringCoefficient{0.25f, 0.25f, 0.25f};

  static void Describe(Schema<VolumetricShape>& schema);

private:
  void WhenLoaded() override;
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnDestroying() override;
  void WhenEnabled() override;
  void WhenDisabled() override;
};

/// Contains all enabled components of the three types. If the maximum for a type is reached, further components are
/// ignored until they are enabled again.
class VolumetricManager {
public:
  static constexpr size_t LightMaxCount = 64, ShapeMaxCount = 64, AreaLightMaxCount = 64;

  static void AddLight(VolumetricLight& light) { Add(s_lights, light, LightMaxCount); }
  static void AddShape(VolumetricShape& shape) { Add(s_shapes, shape, ShapeMaxCount); }
  static void AddAreaLight(VolumetricAreaLight& light) { Add(s_areaLights, light, AreaLightMaxCount); }
  static void RemoveLight(VolumetricLight& light) { std::erase(s_lights, &light); }
  static void RemoveShape(VolumetricShape& shape) { std::erase(s_shapes, &shape); }
  static void RemoveAreaLight(VolumetricAreaLight& light) { std::erase(s_areaLights, &light); }
  static bool Contains(const VolumetricLight& light) { return std::ranges::count(s_lights, &light); }
  static bool Contains(const VolumetricShape& shape) { return std::ranges::count(s_shapes, &shape); }
  static bool Contains(const VolumetricAreaLight& light) { return std::ranges::count(s_areaLights, &light); }

  static const std::vector<VolumetricLight*>& Lights() { return s_lights; }
  static const std::vector<VolumetricShape*>& Shapes() { return s_shapes; }
  static const std::vector<VolumetricAreaLight*>& AreaLights() { return s_areaLights; }

private:
  template <class T> static void Add(std::vector<T*>& all, T& one, size_t max) {
    if (all.size() < max && !Contains(one)) all.push_back(&one);
  }

  static inline std::vector<VolumetricLight*> s_lights;
  static inline std::vector<VolumetricShape*> s_shapes;
  static inline std::vector<VolumetricAreaLight*> s_areaLights;
};

}  // namespace Zanter
