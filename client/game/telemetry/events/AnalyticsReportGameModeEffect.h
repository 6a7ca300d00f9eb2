#pragma once
#include "shared/match/effects/BaseGameModeEffect.h"

namespace Zanter {

/// Reports to analytics which step of the tutorial the player has completed.
class AnalyticsReportGameModeEffect : public BaseGameModeEffect {
public:
  int32_t m_StepOrderValue = 0;
  std::string m_StepDebugText;
  void LaunchEffect(World&) const override;
  static void Describe(Schema<AnalyticsReportGameModeEffect>& schema);
};

}  // namespace Zanter
