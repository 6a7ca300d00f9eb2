#pragma once
#include "engine/content/Asset.h"
#include "engine/object/LayerMask.h"
#include "engine/type/Schema.h"

namespace Zanter {
using namespace Engine;

/// Defines which other skaters the player is considered to have seen.
class LocalAwarenessSettings : public Asset {
public:
  float m_SquareMaxDistance = 400;        // square metres
  LayerMask m_LOS_RaycastLayerMask;       // layers that block the line of sight
  float m_LOS_CheckDelay = 0.5f;          // seconds between two checks of one skater
  float m_LOS_TargetHeightOffset = 1.5f;  // metres above the position of the skater
  float m_LOS_ForgetDelay = 1;            // seconds until a skater out of sight is forgotten
  int32_t m_MaxLOSPerTick = 2;            // maximum number of checks per frame, for all skaters together

  static void Describe(Schema<LocalAwarenessSettings>& schema) {
    using T = LocalAwarenessSettings;
    schema.Fields<&T::m_SquareMaxDistance, &T::m_LOS_RaycastLayerMask, &T::m_LOS_CheckDelay,
                  &T::m_LOS_TargetHeightOffset, &T::m_LOS_ForgetDelay, &T::m_MaxLOSPerTick>();
  }
};

}  // namespace Zanter
