#pragma once
#include "shared/pawn/data/PawnDescriptor.h"

#include <array>

namespace Zanter {

/// For loops over all values of an enumeration.
struct EnumValues {
  static constexpr std::array TeamRoleValues = {TeamRole::Tank, TeamRole::Dps, TeamRole::Support};
};

}  // namespace Zanter
