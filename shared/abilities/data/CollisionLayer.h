#pragma once
#include <cstdint>

namespace Zanter {

/// Determines what a pawn collides with. Only pawns on the layer Player are in the way of others.
enum class CollisionLayer : int32_t { Player, Death, Ghost };

}  // namespace Zanter
