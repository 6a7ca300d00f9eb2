#pragma once
#include "engine/content/Asset.h"

namespace Zanter {
using namespace Engine;

/// How quickly a skater's body adapts to a change of movement, and how its arms follow a swipe.
class AnimationSettings : public Asset {
public:
  // Maximum angles by which the weapon arm follows a swipe, in degrees.
  float m_MaxRightReachAngle = 40, m_MaxLeftReachAngle = 50, m_MaxUpReachAngle = 40, m_MaxDownReachAngle = 30;
  // A swipe within this angle of an axis, in degrees, counts as horizontal or vertical instead of diagonal.
  float m_HorizontalAttackThresholdAngle = 10, m_VerticalAttackThresholdAngle = 10;
  float m_BlendOutStartRatio = 0.45f;  // fraction of the attack's clip after which the arm stops following the swipe
  float m_BlendInDuration = 0.2f;      // seconds

  float m_AnimationBlendTimeToReachTarget = 0.3f;  // seconds
  float m_AnimationBlendMaxSpeed = 5;              // per second; the change from standing to skating is 1

  static void Describe(Schema<AnimationSettings>& schema);
};

}  // namespace Zanter
