#include "base/components/InterpolatedTransform.h"

#include "engine/world/World.h"

namespace Zanter {

void InterpolatedTransform::ForgetPreviousTransforms() { m_older = m_newest = GetNode().LocalPose(); }

void InterpolatedTransform::EachStep() {
  // A step continues from the result of the previous step, not from the pose that was shown in between.
  m_older = std::exchange(m_hasStepped, true) ? GetNode().LocalPose() : m_newest;
  GetNode().SetLocalPose(m_older);
}

void InterpolatedTransform::EachFrame() {
  if (std::exchange(m_hasStepped, false)) m_newest = GetNode().LocalPose();
  const float fraction = GetWorld().GetTime().StepFraction();
  GetNode().SetLocalPose({Lerp(m_older.m_position, m_newest.m_position, fraction),
                          Slerp(m_older.m_rotation, m_newest.m_rotation, fraction),
                          Lerp(m_older.m_scale, m_newest.m_scale, fraction)});
}

}  // namespace Zanter
