#pragma once
#include <cstdint>

namespace Zanter {

/// Progress of a match, as players and spectators experience it.
enum class MatchState : uint8_t { Loading, Entrance, Playing };

}  // namespace Zanter
