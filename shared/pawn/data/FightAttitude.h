#pragma once
#include <cstdint>

namespace Zanter {

/// Relation between two teams.
enum class FightAttitude : int32_t { Friendly, Hostile, Neutral };

}  // namespace Zanter
