#include "client/pawn/data/AnimationSettings.h"

#include "engine/type/Schema.h"

namespace Zanter {

void AnimationSettings::Describe(Schema<AnimationSettings>& schema) {
  schema.Fields<&AnimationSettings::m_AnimationBlendTimeToReachTarget, &AnimationSettings::m_AnimationBlendMaxSpeed>();
}

}  // namespace Zanter
