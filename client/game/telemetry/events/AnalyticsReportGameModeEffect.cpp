#include "client/game/telemetry/events/AnalyticsReportGameModeEffect.h"

#include "client/game/online/profile/PlayerSlot.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"
#include "engine/type/Schema.h"

namespace Zanter {

void AnalyticsReportGameModeEffect::LaunchEffect(World&) const {
  if (auto* analytics = AnalyticsReporter::Current()) {
    analytics->SendPlayerProgressionOnboarding(PlayerOnboardingSteps::GameplayTutorial, m_StepOrderValue,
                                               m_StepDebugText);
  }
}

void AnalyticsReportGameModeEffect::Describe(Schema<AnalyticsReportGameModeEffect>& schema) {
  using T = AnalyticsReportGameModeEffect;
  schema.Fields<&T::m_StepOrderValue, &T::m_StepDebugText>();
}

}  // namespace Zanter
