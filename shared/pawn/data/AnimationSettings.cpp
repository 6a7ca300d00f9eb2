/*
 * Lists the fields of AnimationSettings for its schema, so a field added to the class becomes part
 * of the schema only when it is added here too.
 */
#include "shared/pawn/data/AnimationSettings.h"

#include "engine/type/Schema.h"

namespace Zanter {

void AnimationSettings::Describe(Schema<AnimationSettings>& schema) {
  using T = AnimationSettings;
  schema.Fields<&T::m_MaxRightReachAngle, &T::m_MaxLeftReachAngle, &T::m_MaxUpReachAngle, &T::m_MaxDownReachAngle,
                &T::m_HorizontalAttackThresholdAngle, &T::m_VerticalAttackThresholdAngle, &T::m_BlendOutStartRatio,
                &T::m_BlendInDuration, &T::m_AnimationBlendTimeToReachTarget, &T::m_AnimationBlendMaxSpeed>();
}

}  // namespace Zanter
