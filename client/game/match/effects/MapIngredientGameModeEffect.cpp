#include "client/game/match/effects/MapIngredientGameModeEffect.h"

#include "base/logging/Logs.h"
#include "client/game/match/arena/GameModeItemManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/type/Schema.h"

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

void MapIngredientGameModeEffect::LaunchEffect() const {
  for (const Ref<BaseMapIngredient>& ingredient : SelectFrom(Main::Instance->GameModeItemManager())) {
    m_Command == Command::Activate ? ingredient->Activate() : ingredient->Deactivate();
  }
}

}  // namespace Zanter
