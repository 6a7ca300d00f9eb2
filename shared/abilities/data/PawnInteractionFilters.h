#pragma once
#include "base/core/Flags.h"

#include <cstdint>

namespace Zanter {

/// Whom an attack or a projectile may touch, as its owner sees them.
enum class PawnInteractionFilters : int32_t { None = 0, Self = 1, Enemies = 2, Allies = 4 };
constexpr bool IsFlags(PawnInteractionFilters) { return true; }

}  // namespace Zanter
