#include "client/ClientTypes.h"
#include "client/streaming/chat/TwitchManager.h"
#include "client/streaming/crowd/CrowdPresentation.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddStreamingTypes(Engine::Types& types) {
  types.Module("Streaming");
  types.Add<TwitchManager, TwitchStatusIcon, TwitchOperationConfigurations, TwitchOperationConfigurationBase>();
  types.Add<TwitchCapoOperationConfiguration, TwitchClapOperationConfiguration, TwitchCrowdChantOperationConfiguration,
            TwitchCrowdConfettiOperationConfiguration, TwitchCrowdReactionOperationConfiguration,
            TwitchCrowdWaveOperationConfiguration, TwitchJumbotronTextOperationConfiguration>();
  types.Add<CrowdPresentation>();
}

}  // namespace Zanter
