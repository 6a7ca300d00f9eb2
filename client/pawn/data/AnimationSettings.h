#pragma once
#include "engine/content/Asset.h"

namespace Zanter {
using namespace Engine;

/// How fast skaters' bodies take up a new way of moving.
class AnimationSettings : public Asset {
public:
  float m_AnimationBlendTimeToReachTarget = 0.3f;  // seconds
  float m_AnimationBlendMaxSpeed = 5;              // per second; 1 is from standing to skating

  static void Describe(Schema<AnimationSettings>& schema);
};

}  // namespace Zanter
