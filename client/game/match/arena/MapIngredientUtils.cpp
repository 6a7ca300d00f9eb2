#include "client/game/match/arena/MapIngredientUtils.h"

#include "client/game/match/modes/GameModeBase.h"
#include "client/game/startup/boot/Main.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/arena/GameModeItemManager.h"

namespace Zanter {
namespace {

/// Returns the number of the team's zones for which `counts` returns true.
template <class F> int32_t CountZonesOf(uint8_t team, F counts) {
  const auto zones =
      Main::Instance->GameModeItemManager().GetAllRegisteredItemsOfType<ControlZone>(GameModeItemType::ControlZone);
  return int32_t(std::ranges::count_if(zones, [&](const Ref<ControlZone>& zone) {
    const ControlZone::CapturedStateInfo& holder = zone->CurrentCapturedStateInfo();
    return holder.m_ZoneIsCaptured && holder.m_TeamId == team && counts(*zone);
  }));
}

}  // namespace

int32_t MapIngredientUtils::GetNumberOfControlZonesPossessedByTeam(uint8_t team) {
  return CountZonesOf(team, [](const ControlZone& zone) { return zone.IsActivated(); });
}

int32_t MapIngredientUtils::GetNumberOfControlZonesAffectingMultipleZoneBonusForTeam(uint8_t team) {
  return CountZonesOf(team, IsControlZoneMultipleZoneBenefitActiveInCurrentState);
}

bool MapIngredientUtils::IsControlZoneMultipleZoneBenefitActiveInCurrentState(const ControlZone& zone) {
  const GameScoringOptions* scoring = GameModeBase::ActiveScoring();
  return scoring && scoring->m_MultipleZoneBonusConsideredState.IsActiveIn(zone.CurrentZoneState());
}

bool MapIngredientUtils::IsZoneBenefitActive(const ControlZone& zone) {
  const GameScoringOptions* scoring = GameModeBase::ActiveScoring();
  const ZoneStates state = zone.CurrentZoneState();
  return scoring && scoring->m_ControlZoneTriggersTickEffectState.IsActiveIn(
                        state == ZoneStates::CaptureConflict ? ZoneStates::Contested : state);
}

}  // namespace Zanter
