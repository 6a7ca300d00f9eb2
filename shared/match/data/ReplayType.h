#pragma once
#include <cstdint>

namespace Zanter {

/// What a replay shows. The last two interrupt a running match for a moment.
enum class ReplayType : int32_t { Undefined, Normal, TimeAttack, FileReplay, Celebration, BallPossession };

}  // namespace Zanter
