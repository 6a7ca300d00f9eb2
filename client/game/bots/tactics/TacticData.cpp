#include "client/game/bots/tactics/TacticData.h"

#include "client/game/bots/tactics/TacticScoring.h"
#include "engine/type/Schema.h"

namespace Zanter {

bool TacticData::TryGetControlZoneOpeningWeight(ControlZoneOpeningType type, int32_t& weight) const {
  const auto found = m_ControlZoneOpeningWeights.find(type);
  const bool exists = found != m_ControlZoneOpeningWeights.end();
  weight = exists ? found->second : 0;
  return exists;
}

void ScoreAdjusterTargetSelector::Describe(Schema<ScoreAdjusterTargetSelector>& schema) {
  schema.Fields<&ScoreAdjusterTargetSelector::m_Filter>();
}

void ScoreAdjuster::Describe(Schema<ScoreAdjuster>& schema) {
  using T = ScoreAdjuster;
  schema.Fields<&T::m_TacticFilter, &T::m_SpecificTactics, &T::m_BotSelector, &T::m_AssignedBotSelector,
                &T::m_TargetSelector, &T::m_Multiplier>();
}

void TacticData::CustomScoring::Describe(Schema<CustomScoring>& schema) {
  using T = CustomScoring;
  schema.Fields<&T::m_Selector, &T::m_Scoring>();
}

void TacticData::CustomBehavior::Describe(Schema<CustomBehavior>& schema) {
  using T = CustomBehavior;
  schema.Fields<&T::m_Selector, &T::m_Behavior>();
}

void TacticData::Describe(Schema<TacticData>& schema) {
  using T = TacticData;
  schema.Fields<&T::m_TacticTargetType, &T::m_ControlZoneOpeningWeights, &T::m_Weight, &T::m_Stickiness,
                &T::m_DefaultScoring, &T::m_CustomScorings, &T::m_Selector, &T::m_DefaultBehavior,
                &T::m_CustomBehaviors, &T::m_ScoreAdjusters>();
}

void GameModeTacticsData::TacticDataEntry::Describe(Schema<TacticDataEntry>& schema) {
  using T = TacticDataEntry;
  schema.Fields<&T::m_TacticData, &T::m_MaxAssignments, &T::m_PriorityModifiers>();
}

void GameModeTacticsData::Describe(Schema<GameModeTacticsData>& schema) {
  schema.Fields<&GameModeTacticsData::m_Tactics>();
}

}  // namespace Zanter
