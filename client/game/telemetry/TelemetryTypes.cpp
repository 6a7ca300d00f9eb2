#include "client/game/GameTypes.h"

#include "client/game/telemetry/analytics/Examples.h"
#include "client/game/telemetry/events/AnalyticsReportGameModeEffect.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGameTelemetryTypes(Engine::Types& types) {
  types.Module("Telemetry");
  types.Add<AnalyticsReportGameModeEffect>();
  types.Add<Velk::Corvale::AnalyticsCore::Examples::Test>();
  types.Add<Velk::Corvale::AnalyticsCore::Attribution::Examples::TestAttribution>();
}

}  // namespace Zanter
