#include "client/ClientTypes.h"
#include "client/bots/data/AISettings.h"
#include "client/bots/data/BehaviorData.h"
#include "client/bots/data/BotAttributes.h"
#include "client/bots/data/BotDescriptor.h"
#include "client/bots/data/NameGenerator.h"
#include "client/bots/navigation/NavigationEstimationAnchor.h"
#include "client/bots/patrol/AIPatrolMapData.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddBotsTypes(Engine::Types& types) {
  types.Module("Bots");
  types.Add<AIAwarenessSettings>();
  types.Add<AINavigationSettings>();
  types.Add<AIPatrolMapData, PatrolTaskData, WayPoint>();
  types.Add<AISettings>();
  types.Add<BehaviorData>();
  types.Add<BotAttributes>();
  types.Add<BotCurvePath>();
  types.Add<BotDescriptor>();
  types.Add<NameGenerator>();
  types.Add<NavigationEstimationAnchor>();
}

}  // namespace Zanter
