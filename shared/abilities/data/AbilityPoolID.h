#pragma once
#include <cstdint>

namespace Zanter {

/// The kinds of abilities for which a match has object pools. Other kinds can't be started.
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
