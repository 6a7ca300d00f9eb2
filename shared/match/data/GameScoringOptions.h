#pragma once
#include "engine/content/Asset.h"
#include "shared/match/data/MultipleZoneBonusState.h"

#include <vector>

namespace Zanter {

/// Points for kills and control zones.
struct ScoringRules {
  // Points for the team
  int32_t m_BasePointsOnKill = 1;
  int32_t m_FriendlyFirePointMultiplier = 0;
  int32_t m_BasePointsControlZone = 1;  // each time that a zone rewards its owner
  MultipleZoneBonusState m_ControlZoneTriggersTickEffectState{.m_ActiveWhenCaptured = true};
  bool ControlZoneTriggersEffectWhenCaptured() const {
    return m_ControlZoneTriggersTickEffectState.m_ActiveWhenCaptured;
  }
  bool ControlZoneTriggersEffectWhenStealing() const {
    return m_ControlZoneTriggersTickEffectState.m_ActiveWhenStealing;
  }
  bool ControlZoneTriggersEffectWhenContested() const {
    return m_ControlZoneTriggersTickEffectState.m_ActiveWhenContested;
  }
  bool ControlZoneTriggersEffectWhenClearing() const {
    return m_ControlZoneTriggersTickEffectState.m_ActiveWhenClearing;
  }
  int32_t m_PointsOnCapture = 0;
  int32_t m_PointsOnLoss = 0;

  // Additional points for a team that holds several zones. The lists are indexed by the number of zones minus one.
  MultipleZoneBonusState m_MultipleZoneBonusConsideredState{true, true, true, true};
  bool m_BonusPerKillPerCaptureZoneToggle = false;
  std::vector<int32_t> m_BonusPerKillPerControlledZone{0, 0, 0};
  bool m_BonusPerZoneTickPerControlledZoneToggle = false;
  std::vector<int32_t> m_BonusPerZoneTickPerControlledZone{0, 0, 0};

  // Points for the individual player
  int32_t m_PersonalScorePerKill = 20;
  int32_t m_PersonalScorePerDeath = -20;
  int32_t m_PersonalScorePerCapture = 30;
};

class GameScoringOptions : public Asset, public ScoringRules {
public:
  using Rules = ScoringRules;
  static void Describe(Schema<GameScoringOptions>& schema);
};

}  // namespace Zanter
