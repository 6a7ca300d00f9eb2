#pragma once
#include "engine/content/Asset.h"

namespace Zanter {
using namespace Engine;

/// How fast skaters' bodies take up a new way of moving, and how their arms follow a swipe.
class AnimationSettings : public Asset {
public:
  // How far the weapon arm may reach after a swipe, in degrees.
  float m_MaxRightReachAngle = 40, m_MaxLeftReachAngle = 50, m_MaxUpReachAngle = 40, m_MaxDownReachAngle = 30;
  // A swipe within so many degrees of an axis isn't diagonal.
  float m_HorizontalAttackThresholdAngle = 10, m_VerticalAttackThresholdAngle = 10;
  float m_BlendOutStartRatio = 0.45f;  // of an attack's clip, from which the arm lets go of the swipe
  float m_BlendInDuration = 0.2f;      // seconds

  float m_AnimationBlendTimeToReachTarget = 0.3f;  // seconds
  float m_AnimationBlendMaxSpeed = 5;              // per second; 1 is from standing to skating

  static void Describe(Schema<AnimationSettings>& schema);
};

}  // namespace Zanter
