#pragma once
#include "base/core/Flags.h"

#include <cstdint>

namespace Zanter {

/// Type of an attack. It determines the reaction of the pawn that is hit. An exotic attack defines the reaction itself,
/// such as a stun or a pull.
enum class AttackType : int32_t { Light = 1, Heavy = 2, LightProjectile = 4, Exotic = 8 };

/// The same values as a set of flags.
enum class AttackTypes : int32_t { None = 0, Light = 1, Heavy = 2, LightProjectile = 4, Exotic = 8 };
constexpr bool EnableBitOperators(AttackTypes) { return true; }

}  // namespace Zanter
