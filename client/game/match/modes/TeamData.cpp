/*
 * Names the fields of skater models and team looks to their schemas; a member added to either
 * struct has to be listed here before its schema knows it.
 */
#include "client/game/match/modes/TeamData.h"

#include "engine/type/Schema.h"

namespace Zanter {

void SkaterModel::Describe(Schema<SkaterModel>& schema) {
  using T = SkaterModel;
  schema.Fields<&T::m_skaterPrefab, &T::m_defaultName, &T::m_skaterPortrait, &T::m_crowdModelId>();
}

void TeamData::Describe(Schema<TeamData>& schema) {
  using T = TeamData;
  schema.Fields<&T::m_color, &T::m_BallGradientColor, &T::m_SkaterModels, &T::m_LaserLinesColor, &T::m_LaserBeamColor,
                &T::m_EventLogMessageColor>();
}

}  // namespace Zanter
