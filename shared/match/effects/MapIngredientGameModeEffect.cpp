#include "shared/match/effects/MapIngredientGameModeEffect.h"

#include "base/logging/Logs.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/match/arena/GameModeItemManager.h"

namespace Zanter {

void MapIngredientGameModeEffect::Describe(Schema<MapIngredientGameModeEffect>& schema) {
  using T = MapIngredientGameModeEffect;
  schema.Fields<&T::m_Command, &T::m_Selection, &T::m_Ingredient, &T::m_IngredientID>();
}

std::vector<Ref<BaseMapIngredient>> MapIngredientGameModeEffect::SelectFrom(const GameModeItemManager& items) const {
  const auto ingredients = items.SelectItems(m_Ingredient, m_Selection == Selection::All ? nullptr : &m_IngredientID);
  if (ingredients.empty()) {
    Logs::LogError(Logs::Cat::GAMEPLAY, "MapIngredientEffect {0} - Unable to find ingredient {1} in Ingredients table.",
                   Name(), m_Ingredient);
  }
  return ingredients;
}

void MapIngredientGameModeEffect::LaunchEffect(World& world) const {
  for (const Ref<BaseMapIngredient>& ingredient : SelectFrom(*world.Get<GameModeItemManager>())) {
    m_Command == Command::Activate ? ingredient->Activate() : ingredient->Deactivate();
  }
}

}  // namespace Zanter
