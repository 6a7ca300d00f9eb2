#pragma once
#include <cstdint>

namespace Zanter {

/// How players are assigned to teams: fill one team after the other, spread evenly, or random.
enum class TeamAssignmentMode : int32_t { Disabled, Fill, Spread, Random };

}  // namespace Zanter
