#pragma once
#include <cstdint>

namespace Zanter {

/// Reasons for which players can honor each other after a match.
enum class HonorRewardType : int32_t { TeamSpirit, Leadership, Sportsmanship, Style };

}  // namespace Zanter
