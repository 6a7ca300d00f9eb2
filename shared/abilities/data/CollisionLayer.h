#pragma once
#include <cstdint>

namespace Zanter {

/// What a pawn runs into.
enum class CollisionLayer : int32_t { Player, Death, Ghost };

}  // namespace Zanter
