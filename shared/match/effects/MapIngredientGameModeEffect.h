#pragma once
#include "shared/match/data/GameModeItemType.h"
#include "shared/match/effects/BaseGameModeEffect.h"

#include <vector>

namespace Zanter {

class BaseMapIngredient;
class GameModeItemManager;

/// Activates or deactivates parts of the arena: one with a given identifier, or all of a type.
class MapIngredientGameModeEffect : public BaseGameModeEffect {
public:
  enum class Command : int32_t { Activate, Deactivate };
  enum class Selection : int32_t { ById, All };

  Command m_Command = Command::Activate;
  Selection m_Selection = Selection::ById;
  GameModeItemType m_Ingredient = GameModeItemType::ControlZone;
  std::string m_IngredientID;

  /// Returns the parts that the effect applies to. Logs an error and returns an empty list if there are none.
  std::vector<Ref<BaseMapIngredient>> SelectFrom(const GameModeItemManager& items) const;
  void LaunchEffect(World& world) const override;
  static void Describe(Schema<MapIngredientGameModeEffect>& schema);
};

}  // namespace Zanter
