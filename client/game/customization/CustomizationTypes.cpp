#include "client/game/GameTypes.h"

#include "client/game/customization/baking/SkaterBaker.h"
#include "client/game/customization/dressing/CustomizationManager.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGameCustomizationTypes(Engine::Types& types) {
  types.Module("Customization");
  types.Add<CustomizationManager>();
  types.Add<CustomizationSocketBodyPart>();
  types.Add<SkaterBaker>();
}

}  // namespace Zanter
