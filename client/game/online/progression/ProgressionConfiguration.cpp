#include "client/game/online/progression/ProgressionConfiguration.h"

#include <algorithm>

namespace Zanter::Progression {

bool ProgressionConfiguration::IsUsable() const {
  return !m_Ladders.empty() &&
         std::ranges::none_of(m_Ladders, [](const Ladder& each) { return each.m_Levels.empty(); });
}

void Reward::Describe(Schema<Reward>& schema) { schema.Fields<&Reward::m_TevraId, &Reward::m_Points>(); }

void Level::Describe(Schema<Level>& schema) {
  schema
      .Fields<&Level::m_TiersCount, &Level::m_RankingTrophyPointsPerTier, &Level::m_LevelLogo, &Level::m_UnlockData>();
}

void Ladder::Describe(Schema<Ladder>& schema) {
  schema.Fields<&Ladder::m_Id, &Ladder::m_Levels, &Ladder::m_CanLosePointsToATier>();
}

void ProgressionConfiguration::Describe(Schema<ProgressionConfiguration>& schema) {
  using T = ProgressionConfiguration;
  schema.Fields<&T::m_Ladders, &T::m_Victory, &T::m_SecondPlace, &T::m_Loss, &T::m_Draw, &T::m_MostCapture,
                &T::m_MostKills, &T::m_LeastAmountOfDeaths, &T::m_InitialUnlocks>();
}

}  // namespace Zanter::Progression
