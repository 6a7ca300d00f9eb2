#pragma once
#include <cstdint>

namespace Zanter {

/// Which empty seats of a match get bots.
enum class BotSpawnMode : int32_t { Disabled, FillTeams, SingleAlly, SingleEnemy };

}  // namespace Zanter
