#pragma once
#include <cstdint>

namespace Zanter {

class ControlZone;

/// Helpers for the arena's control zones. The results depend on the current scoring options.
namespace MapIngredientUtils {

/// Number of active control zones that the team has captured.
int32_t GetNumberOfControlZonesPossessedByTeam(uint8_t team);
/// Number of the team's zones that count for the bonus for holding several zones.
int32_t GetNumberOfControlZonesAffectingMultipleZoneBonusForTeam(uint8_t team);
bool IsControlZoneMultipleZoneBenefitActiveInCurrentState(const ControlZone& zone);
/// Whether the zone's owner gets points at each tick of the zone.
bool IsZoneBenefitActive(const ControlZone& zone);

}  // namespace MapIngredientUtils
}  // namespace Zanter
