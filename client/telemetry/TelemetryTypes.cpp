#include "client/ClientTypes.h"
#include "client/telemetry/reports/QuenridgeEngineConfiguration.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddTelemetryTypes(Engine::Types& types) { types.Module("Telemetry");   types.Add<Quenridge::QuenridgeEngineConfiguration>();
  types.Add<Quenridge::QuenridgeVersionInfo>();
}

}  // namespace Zanter
