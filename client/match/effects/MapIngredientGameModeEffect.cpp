/*
 * Activates or deactivates map ingredients, either all registered ones of a type or the single one
 * with a given identifier. LaunchEffect gathers its targets first and applies the command
 * afterwards, so both selections share one check for failure and one loop.
 */
#include "client/match/effects/MapIngredientGameModeEffect.h"

#include "client/match/arena/GameModeItemManager.h"
#include "client/startup/boot/Main.h"
#include "client/startup/logging/Logs.h"
#include "engine/type/Schema.h"

namespace Zanter {

void MapIngredientGameModeEffect::Describe(Schema<MapIngredientGameModeEffect>& schema) {
  using T = MapIngredientGameModeEffect;
  schema.Fields<&T::m_Command, &T::m_Selection, &T::m_Ingredient, &T::m_IngredientID>();
}

void MapIngredientGameModeEffect::LaunchEffect() const {
  const GameModeItemManager& items = Main::Instance->GameModeItemManager();
  // The list belongs to this call, so it stays whole even if switching an ingredient changes the
  // registry.
  std::vector<Ref<BaseMapIngredient>> ingredients;
  if (m_Selection == Selection::All) {
    ingredients = items.GetAllRegisteredItemsOfType<BaseMapIngredient>(m_Ingredient);
  } else if (const auto named = items.GetIdentifiedItem<BaseMapIngredient>(m_Ingredient, m_IngredientID)) {
    ingredients.push_back(named);
  }
  // An unknown identifier ends here just as a type without registered items does.
  if (ingredients.empty()) {
    return Logs::LogError(Logs::Cat::GAMEPLAY,
                          "MapIngredientEffect {0} - Unable to find ingredient {1} in Ingredients table.", Name(),
                          m_Ingredient);
  }
  for (const Ref<BaseMapIngredient>& ingredient : ingredients) {
    m_Command == Command::Activate ? ingredient->Activate() : ingredient->Deactivate();
  }
}

}  // namespace Zanter
