#pragma once
#include "base/core/Flags.h"

#include <cstdint>

namespace Zanter {

/// How a hit was dealt.
enum class AttackType : int32_t { Light = 1, Heavy = 2, LightProjectile = 4, Exotic = 8 };

/// A set of them.
enum class AttackTypes : int32_t { None = 0, Light = 1, Heavy = 2, LightProjectile = 4, Exotic = 8 };
constexpr bool IsFlags(AttackTypes) { return true; }

}  // namespace Zanter
