#include "client/ClientTypes.h"
#include "client/telemetry/analytics/Examples.h"
#include "client/telemetry/data/GameplayTelemetryDefinitions.h"
#include "client/telemetry/reports/QuenridgeEngineConfiguration.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddTelemetryTypes(Engine::Types& types) {
  types.Module("Telemetry");
  types.Add<GameplayTelemetryDefinitions>();
  types.Add<Velk::Corvale::AnalyticsCore::Examples::Test>();
  types.Add<Velk::Corvale::AnalyticsCore::Attribution::Examples::TestAttribution>();
  types.Add<Quenridge::QuenridgeEngineConfiguration>();
  types.Add<Quenridge::QuenridgeVersionInfo>();
}

}  // namespace Zanter
