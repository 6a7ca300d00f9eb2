#include "client/game/vfx/volumetrics/BlueNoiseSamples.h"

#include "engine/type/Schema.h"

#include <ctime>

namespace Zanter {

Random BlueNoiseSamplesGenerator::s_random{uint64_t(std::time(nullptr))};

void BlueNoiseSamples::Describe(Schema<BlueNoiseSamples>& schema) {
  using T = BlueNoiseSamples;
  schema.Fields<&T::m_sampleSpaceWidth, &T::m_sampleSpaceHeight, &T::m_samples>();
}

}  // namespace Zanter
