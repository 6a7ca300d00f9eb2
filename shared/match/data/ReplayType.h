#pragma once
#include <cstdint>

namespace Zanter {

/// Content of a replay. The last two types briefly interrupt a running match.
enum class ReplayType : int32_t { Undefined, Normal, TimeAttack, FileReplay, Celebration, BallPossession };

}  // namespace Zanter
