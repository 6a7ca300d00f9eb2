#include "client/game/GameTypes.h"

#include "client/game/online/progression/HeroOverviewTemplate.h"
#include "client/game/online/progression/ProgressionConfiguration.h"
#include "client/game/online/progression/UnlockData.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGameOnlineTypes(Engine::Types& types) {
  types.Module("Flow");
  types.Add<HeroOverviewConfiguration>();
  types.Add<HeroOverviewTemplate>();

  types.Module("Online");
  types.Add<Progression::ProgressionConfiguration>();
  types.Add<UnlockCelebrationTemplate>();
}

}  // namespace Zanter
