#pragma once
#include <cstdint>

namespace Zanter {

/// How well bots play. Values between the named ones are valid.
enum class BotDifficulty : int32_t { Easy = 1, Medium = 10, Hard = 20, VeryHard = 30, Master = 40 };

}  // namespace Zanter
