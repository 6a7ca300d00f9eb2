/*
 * Lists the targeting settings for the schema: distance limits, target offset, reticule size and
 * the curves for screen size, camera adherence and target lock. There is no other logic here, and
 * a new setting has to be added to this list to be part of the schema.
 */
#include "shared/input/BillboardTargetingSettings.h"

#include "engine/type/Schema.h"

namespace Zanter {

void BillboardTargetingSettings::Describe(Schema<BillboardTargetingSettings>& schema) {
  using T = BillboardTargetingSettings;
  schema.Fields<&T::m_MaxDistanceForScaling, &T::m_MaxDistanceToAcquireTarget, &T::m_MaxDistanceToLockTarget,
                &T::m_TargetOffset, &T::m_ScreenWidthCurve, &T::m_ScreenHeightCurve,
                &T::m_CamAdherenceSoftZoneScreenWidthCurve, &T::m_CamAdherenceSoftZoneScreenHeightCurve,
                &T::m_CamAdherenceHardZoneScreenWidthCurve, &T::m_CamAdherenceHardZoneScreenHeightCurve,
                &T::m_LockTargetWidthCurve, &T::m_LockTargetHeightCurve, &T::m_ReticuleDimension,
                &T::m_AdherenceMultiplierOverDistanceCurve>();
}

}  // namespace Zanter
