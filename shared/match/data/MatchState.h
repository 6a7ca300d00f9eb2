#pragma once
#include <cstdint>

namespace Zanter {

/// How far a match has come for those who watch it.
enum class MatchState : uint8_t { Loading, Entrance, Playing };

}  // namespace Zanter
