#pragma once
#include <cstdint>

namespace Zanter {

/// Determines what a pawn collides with.
enum class CollisionLayer : int32_t { Player, Death, Ghost };

}  // namespace Zanter
