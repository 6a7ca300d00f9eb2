#pragma once
#include "base/core/Flags.h"

#include <cstdint>

namespace Zanter {

/// The pawns that an attack or projectile can hit, relative to its owner.
enum class PawnInteractionFilters : int32_t { None = 0, Self = 1, Enemies = 2, Allies = 4 };
constexpr bool EnableBitOperators(PawnInteractionFilters) { return true; }

}  // namespace Zanter
