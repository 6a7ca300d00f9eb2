#include "client/ClientTypes.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddTelemetryTypes(Engine::Types& types) { types.Module("Telemetry"); }

}  // namespace Zanter
