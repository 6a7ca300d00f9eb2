#pragma once
#include "shared/match/effects/BaseGameModeEffect.h"
#include "shared/match/scripting/PawnSelector.h"

#include <optional>

namespace Zanter {

enum class AbilityTags : uint32_t;

/// Lets pawns use abilities, or not any more. The server does so; the player's own HUD shows it.
class ToggleAbilitiesGameModeEffect : public BaseGameModeEffect {
public:
  enum class AbilityState : int32_t { Active, Inactive };
  enum class Feature : int32_t { Movement };

  std::optional<PawnSelector> m_PawnSelector;  // none: nobody
  AbilityTags m_ToggledAbilityTags{};
  std::vector<Feature> m_ToggledFeatures;  // for the server
  AbilityState m_AbilityState = AbilityState::Active;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<ToggleAbilitiesGameModeEffect>& schema);
};

}  // namespace Zanter
