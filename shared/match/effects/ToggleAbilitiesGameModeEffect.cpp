#include "shared/match/effects/ToggleAbilitiesGameModeEffect.h"

#include "base/events/UIEvents.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/abilities/data/AbilityTags.h"
#include "shared/hud/WidgetType.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void ToggleAbilitiesGameModeEffect::Describe(Schema<ToggleAbilitiesGameModeEffect>& schema) {
  using T = ToggleAbilitiesGameModeEffect;
  schema.Fields<&T::m_PawnSelector, &T::m_ToggledAbilityTags, &T::m_ToggledFeatures, &T::m_AbilityState>();
}

void ToggleAbilitiesGameModeEffect::LaunchEffect(World& world) const {
  const auto* match = world.Get<ISimulationWorld>();
  if (!match || !m_PawnSelector) return;
  const std::vector<PawnProto*> pawns = m_PawnSelector->RetrievePawns(*match);
  if (std::ranges::none_of(pawns, [](PawnProto* pawn) { return pawn->ProtoBB().m_IsLocalPlayer; })) return;
  const bool isActive = m_AbilityState == AbilityState::Active;
  if (HasAll(m_ToggledAbilityTags, AbilityTags::Attacking)) {
    EventsContainer::UI::FireUpdateUIWidgetVisibility(WidgetType::Swipepad, isActive);
  }
  EventsContainer::UI::FireToggleAbilityStatusForLocalPlayer(isActive, m_ToggledAbilityTags);
}

}  // namespace Zanter
