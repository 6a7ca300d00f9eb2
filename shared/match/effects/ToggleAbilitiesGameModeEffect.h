#pragma once
#include "shared/match/effects/BaseGameModeEffect.h"
#include "shared/match/scripting/PawnSelector.h"

#include <optional>

namespace Zanter {

enum class AbilityTags : uint32_t;

/// Enables or disables abilities of pawns. The server applies it; the client updates the HUD if the local player is
/// affected.
class ToggleAbilitiesGameModeEffect : public BaseGameModeEffect {
public:
  enum class AbilityState : int32_t { Active, Inactive };
  enum class Feature : int32_t { Movement };

  std::optional<PawnSelector> m_PawnSelector;  // no pawn is affected if this is empty
  AbilityTags m_ToggledAbilityTags{};
  std::vector<Feature> m_ToggledFeatures;  // used by the server only
  AbilityState m_AbilityState = AbilityState::Active;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<ToggleAbilitiesGameModeEffect>& schema);
};

}  // namespace Zanter
