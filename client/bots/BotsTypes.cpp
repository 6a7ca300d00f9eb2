#include "client/ClientTypes.h"
#include "client/bots/data/BehaviorData.h"
#include "client/bots/navigation/NavigationEstimationAnchor.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddBotsTypes(Engine::Types& types) {
  types.Module("Bots");
  types.Add<BehaviorData>();
  types.Add<NavigationEstimationAnchor>();
}

}  // namespace Zanter
