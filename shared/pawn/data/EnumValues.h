#pragma once
#include "shared/pawn/data/PawnDescriptor.h"

#include <array>

namespace Zanter {

/// Arrays with all values of an enumeration, for use in loops.
struct EnumValues {
  static constexpr std::array TeamRoleValues = {TeamRole::Tank, TeamRole::Dps, TeamRole::Support};
};

}  // namespace Zanter
