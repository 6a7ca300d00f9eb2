#include "client/game/GameTypes.h"

#include "client/game/streaming/chat/TwitchManager.h"
#include "client/game/streaming/chat/TwitchOperationBase.h"
#include "client/game/streaming/crowd/CrowdConfigurations.h"
#include "client/game/streaming/crowd/CrowdPresentation.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGameStreamingTypes(Engine::Types& types) {
  types.Module("Streaming");
  types.Add<TwitchManager, TwitchStatusIcon, TwitchOperationConfigurationBase>();
  types.Add<TwitchCapoOperationConfiguration, TwitchClapOperationConfiguration, TwitchCrowdChantOperationConfiguration,
            TwitchCrowdConfettiOperationConfiguration, TwitchCrowdReactionOperationConfiguration,
            TwitchCrowdWaveOperationConfiguration, TwitchJumbotronTextOperationConfiguration>();
  types.Add<CrowdPresentation>();
}

}  // namespace Zanter
