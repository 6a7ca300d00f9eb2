#pragma once
#include <cstdint>

namespace Zanter {

class ControlZone;

/// Counts the control zones of the arena.
namespace MapIngredientUtils {

/// Those that take part in the game.
int32_t GetNumberOfControlZonesPossessedByTeam(uint8_t team);
/// Those for which a team gets more points, by the rules in force.
int32_t GetNumberOfControlZonesAffectingMultipleZoneBonusForTeam(uint8_t team);
bool IsControlZoneMultipleZoneBenefitActiveInCurrentState(const ControlZone& zone);

}  // namespace MapIngredientUtils
}  // namespace Zanter
