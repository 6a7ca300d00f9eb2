#pragma once
#include <cstdint>

namespace Zanter {

/// What players can honor each other for after a match.
enum class HonorRewardType : int32_t { TeamSpirit, Leadership, Sportsmanship, Style };

}  // namespace Zanter
