#pragma once
#include <cstdint>

namespace Zanter {

/// What a playlist's matches count for.
enum class GameType : uint8_t { None, QuickMatch, Ranked };

}  // namespace Zanter
