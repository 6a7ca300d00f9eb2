#pragma once
#include <cstdint>

namespace Zanter {

/// How players come into teams: one team after the other, evenly, or as chance will have it.
enum class TeamAssignmentMode : int32_t { Disabled, Fill, Spread, Random };

}  // namespace Zanter
