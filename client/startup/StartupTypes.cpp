#include "client/ClientTypes.h"
#include "client/startup/assets/ArenaDescriptor.h"
#include "client/startup/assets/AvailableScenesData.h"
#include "client/startup/assets/GlobalConfigsAsset.h"
#include "client/startup/boot/BaseMain.h"
#include "client/startup/boot/Boot.h"
#include "client/startup/boot/Main.h"
#include "client/startup/boot/MobileBoot.h"
#include "client/startup/boot/VersionWatermarked.h"
#include "client/startup/diagnostics/DeveloperFocus.h"
#include "client/startup/diagnostics/ExceptionHandler.h"
#include "client/startup/diagnostics/LogConsoleUI.h"
#include "client/startup/results/ResultErrorUIMap.h"
#include "client/startup/scenes/Loader.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddStartupTypes(Engine::Types& types) {
  types.Module("Startup");
  types.Add<ArenaDescriptor>();
  types.Add<AvailableScenesData>();
  types.Add<BaseMain>();
  types.Add<Boot>();
  types.Add<DeveloperFocus, NotInRetail>();
  types.Add<ExceptionDialogUI, ExceptionHandler>();
  types.Add<GlobalConfigsAsset>();
  types.Add<Loader>();
  types.Add<LogConsoleUI, LogConsoleUILine>();
  types.Add<Main>();
  types.Add<MobileBoot>();
  types.Add<ResultErrorUIMap>();
  types.Add<VersionWatermarked>();
}

}  // namespace Zanter
