// Settings of a water surface. They are currently unused: no arena has water, and it isn't rendered.
#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Curve.h"
#include "engine/math/Gradient.h"
#include "engine/math/Vec2.h"
#include "engine/math/Vec4.h"

#include <vector>

namespace Engine {
class Texture;
}

namespace WaterSystem::Data {

using namespace Engine;

struct Wave {
  Wave() = default;
  Wave(float amplitude, float direction, float wavelength, Vec2 origin, bool isOmnidirectional)
      : m_amplitude(amplitude),
        m_direction(direction),
        m_wavelength(wavelength),
        m_origin(origin),
        m_onmiDir(isOmnidirectional) {}

  float m_amplitude = 0, m_direction = 0, m_wavelength = 0;  // metres, degrees, metres
  Vec2 m_origin;
  float m_onmiDir = 0;  // 1 if the wave spreads in all directions from its origin

  static void Describe(Schema<Wave>& schema);
};

struct BasicWaves {
  float m_amplitude = 0, m_direction = 0, m_wavelength = 0;
  int m_numWaves = 6;

  static void Describe(Schema<BasicWaves>& schema);
};

/// Amount of foam by the relative height of a wave.
struct FoamSettings {
  int m_foamType = 0;
  Curve m_basicFoam{{{0.25f, 0}, {1, 1}}};
  Curve m_liteFoam{{{0.2f, 0}, {0.4f, 1}, {0.7f, 0}}};
  Curve m_mediumFoam{{{0.4f, 0}, {0.7f, 1}, {1, 0}}};
  Curve m_denseFoam{{{0.7f, 0}, {1, 1}}};

  static void Describe(Schema<FoamSettings>& schema);
};

struct WaterSurfaceData : Asset {
  float m_waterMaxVisibility = 40, m_waterSize = 1000;  // metres
  Gradient m_absorptionRamp, m_scatterRamp, m_FoamRamp;
  Colour m_FoamColor;
  std::vector<Wave> m_waves;
  bool m_customWaves = false;
  int m_randomSeed = 3234;
  BasicWaves m_basicWaveSettings{1.5f, 45, 5};
  FoamSettings m_foamSettings;
  bool m_init = false;

  static void Describe(Schema<WaterSurfaceData>& schema);
};

enum class ReflectionType { Cubemap, ReflectionProbe, PlanarReflection };
enum class GeometryType { VertexOffset, Tesselation };

struct WaterSettingsData : Asset {
  ReflectionType m_refType = ReflectionType::PlanarReflection;
  Ref<Texture> m_cubemapRefType;
  bool m_isInfinite = false;
  Vec4 m_originOffset{0, 0, 500, 500};

  static void Describe(Schema<WaterSettingsData>& schema);
};

}  // namespace WaterSystem::Data
