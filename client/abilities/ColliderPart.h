#pragma once
#include <cstdint>

namespace Zanter {

/// The parts of a skater's body that can be hit.
enum class ColliderPart : int32_t {
  Invalid = -1,
  Head,
  Left_Shoulder,
  Right_Shoulder,
  Left_Arm,
  Right_Arm,
  Left_ForeArm,
  Right_ForeArm,
  Spine,
  Spine1,
  Left_UpLeg,
  Right_UpLeg,
  Left_Leg,
  Right_Leg,
  Left_Foot,
  Right_Foot,
};

}  // namespace Zanter
