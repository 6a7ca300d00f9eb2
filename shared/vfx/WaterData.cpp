#include "shared/vfx/WaterData.h"

#include "engine/render/Texture.h"
#include "engine/type/Schema.h"

namespace WaterSystem::Data {

void Wave::Describe(Schema<Wave>& schema) {
  using T = Wave;
  schema.Fields<&T::m_amplitude, &T::m_direction, &T::m_wavelength, &T::m_origin, &T::m_onmiDir>();
}

void BasicWaves::Describe(Schema<BasicWaves>& schema) {
  using T = BasicWaves;
  schema.Fields<&T::m_numWaves, &T::m_amplitude, &T::m_direction, &T::m_wavelength>();
}

void FoamSettings::Describe(Schema<FoamSettings>& schema) {
  using T = FoamSettings;
  schema.Fields<&T::m_foamType, &T::m_basicFoam, &T::m_liteFoam, &T::m_mediumFoam, &T::m_denseFoam>();
}

void WaterSurfaceData::Describe(Schema<WaterSurfaceData>& schema) {
  using T = WaterSurfaceData;
  schema.Fields<&T::m_waterMaxVisibility, &T::m_waterSize, &T::m_absorptionRamp, &T::m_scatterRamp, &T::m_FoamRamp,
                &T::m_FoamColor, &T::m_waves, &T::m_customWaves, &T::m_randomSeed, &T::m_basicWaveSettings,
                &T::m_foamSettings, &T::m_init>();
}

void WaterSettingsData::Describe(Schema<WaterSettingsData>& schema) {
  using T = WaterSettingsData;
  schema.Fields<&T::m_refType, &T::m_isInfinite, &T::m_originOffset>();
  schema.Optional<&T::m_cubemapRefType>();
}

}  // namespace WaterSystem::Data
