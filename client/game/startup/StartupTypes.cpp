#include "client/game/GameTypes.h"

#include "client/game/startup/boot/BaseMain.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/LoadingCover.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/startup/boot/MobileBoot.h"
#include "client/game/startup/reports/QuenridgeEngineConfiguration.h"
#include "client/game/startup/scenes/Loader.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGameStartupTypes(Engine::Types& types) {
  types.Module("Startup");
  types.Add<BaseMain>();
  types.Add<Boot>();
  types.Add<Loader>();
  types.Add<Main>();
  types.Add<MobileBoot>();

  types.Module("Flow");
  types.Add<LoadingCover>();
  types.Add<LoadingCover_Basic>();

  types.Module("Telemetry");
  types.Add<Quenridge::QuenridgeEngineConfiguration>();
  types.Add<Quenridge::QuenridgeVersionInfo>();
}

}  // namespace Zanter
