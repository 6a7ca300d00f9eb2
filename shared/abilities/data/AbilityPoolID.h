#pragma once
#include <cstdint>

namespace Zanter {

/// The kinds of abilities that a match keeps in pools. Others can't be started.
enum class AbilityPoolID : int32_t {
  Invalid = -1,
  SimpleAttack,
  Toggle,
  HitReaction,
  Basic,
  Sprint,
  RangedAttack,
  Resource,
  Teleport,
  Death,
};

}  // namespace Zanter
