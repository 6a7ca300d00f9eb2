#pragma once
#include "client/game/online/progression/UnlockData.h"

#include <optional>

namespace Zanter::Progression {

/// Trophy points for something that the player has done in a match.
struct Reward {
  int32_t m_TevraId = -1;  // the line that says what
  int32_t m_Points = 0;    // may be negative

  static void Describe(Schema<Reward>& schema);
};

struct Level {
  int32_t m_TiersCount = 0;
  int64_t m_RankingTrophyPointsPerTier = 0;
  std::string m_LevelLogo;
  UnlockData m_UnlockData;  // for reaching the level

  static void Describe(Schema<Level>& schema);
};

struct Ladder {
  int32_t m_Id = -1;  // the line that names it
  std::vector<Level> m_Levels;
  bool m_CanLosePointsToATier = false;  // negative rewards count, down to the beginning of the tier

  static void Describe(Schema<Ladder>& schema);
};

/// Divides the player's trophy points into ladders, levels and tiers, and says what a match earns.
class ProgressionConfiguration : public Asset {
public:
  std::vector<Ladder> m_Ladders;
  std::optional<Reward> m_Victory, m_SecondPlace, m_Loss, m_Draw;
  std::optional<Reward> m_MostCapture, m_MostKills, m_LeastAmountOfDeaths;  // within his team
  std::vector<UnlockData> m_InitialUnlocks;                                 // everybody has these

  /// There is a ladder, and each one has a level.
  bool IsUsable() const;

  static void Describe(Schema<ProgressionConfiguration>& schema);
};

}  // namespace Zanter::Progression
