#pragma once
#include <cstdint>

namespace Zanter {

/// Which free slots of a match are filled with bots.
enum class BotSpawnMode : int32_t { Disabled, FillTeams, SingleAlly, SingleEnemy };

}  // namespace Zanter
