#pragma once
#include <cstdint>

namespace Zanter {

class ControlZone;

/// What the arena's control zones are worth, by the rules in force.
namespace MapIngredientUtils {

/// Number of zones that take part in the game.
int32_t GetNumberOfControlZonesPossessedByTeam(uint8_t team);
/// Number of zones for which a team gets more points.
int32_t GetNumberOfControlZonesAffectingMultipleZoneBonusForTeam(uint8_t team);
bool IsControlZoneMultipleZoneBenefitActiveInCurrentState(const ControlZone& zone);
/// Whether the zone's owner gets points with each tick of the zone.
bool IsZoneBenefitActive(const ControlZone& zone);

}  // namespace MapIngredientUtils
}  // namespace Zanter
