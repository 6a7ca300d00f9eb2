#include "client/game/match/effects/ToggleAbilitiesGameModeEffect.h"

#include "base/events/UIEvents.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/type/Schema.h"
#include "shared/abilities/data/AbilityTags.h"
#include "shared/hud/WidgetType.h"

namespace Zanter {

void ToggleAbilitiesGameModeEffect::Describe(Schema<ToggleAbilitiesGameModeEffect>& schema) {
  using T = ToggleAbilitiesGameModeEffect;
  schema.Fields<&T::m_PawnSelector, &T::m_ToggledAbilityTags, &T::m_ToggledFeatures, &T::m_AbilityState>();
}

void ToggleAbilitiesGameModeEffect::LaunchEffect() const {
  const Ref<GameManager> match = Main::Instance->GameManager();
  if (!match || !m_PawnSelector) return;
  const std::vector<PawnProto*> pawns = m_PawnSelector->RetrievePawns();
  if (std::ranges::count(pawns, match->LocalPawnProto()) == 0) return;
  const bool isActive = m_AbilityState == AbilityState::Active;
  if (HasAll(m_ToggledAbilityTags, AbilityTags::Attacking)) {
    EventsContainer::UI::FireUpdateUIWidgetVisibility(WidgetType::Swipepad, isActive);
  }
  EventsContainer::UI::FireToggleAbilityStatusForLocalPlayer(isActive, m_ToggledAbilityTags);
}

}  // namespace Zanter
