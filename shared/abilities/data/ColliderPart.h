#pragma once
#include "base/core/Flags.h"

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

/// The same parts as a set. The bit of a part is 1 << its value in ColliderPart.
enum class ColliderParts : int32_t {
  None = 0,
  Head = 0x1,
  LeftShoulder = 0x2,
  RightShoulder = 0x4,
  LeftArm = 0x8,
  RightArm = 0x10,
  LeftForeArm = 0x20,
  RightForeArm = 0x40,
  Spine = 0x80,
  Spine1 = 0x100,
  LeftUpLeg = 0x200,
  RightUpLeg = 0x400,
  LeftLeg = 0x800,
  RightLeg = 0x1000,
  LeftFoot = 0x2000,
  RightFoot = 0x4000,
};
constexpr bool EnableBitOperators(ColliderParts) { return true; }

}  // namespace Zanter
