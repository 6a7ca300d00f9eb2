#pragma once
#include <cstdint>

namespace Zanter {

/// What one team is to another.
enum class FightAttitude : int32_t { Friendly, Hostile, Neutral };

}  // namespace Zanter
