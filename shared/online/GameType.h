#pragma once
#include <cstdint>

namespace Zanter {

/// Whether the matches of a playlist are ranked.
enum class GameType : uint8_t { None, QuickMatch, Ranked };

}  // namespace Zanter
