#pragma once
#include "client/game/online/progression/UnlockData.h"

#include <optional>

namespace Zanter::Progression {

/// Trophy points that the player gains or loses for an achievement in a match.
struct Reward {
  int32_t m_TevraId = -1;  // line number of its description in the localized texts
  int32_t m_Points = 0;    // can be negative

  static void Describe(Schema<Reward>& schema);
};

struct Level {
  int32_t m_TiersCount = 0;
  int64_t m_RankingTrophyPointsPerTier = 0;
  std::string m_LevelLogo;
  UnlockData m_UnlockData;  // unlocked by reaching the level

  static void Describe(Schema<Level>& schema);
};

struct Ladder {
  int32_t m_Id = -1;  // line number of its name in the localized texts
  std::vector<Level> m_Levels;
  bool m_CanLosePointsToATier = false;  // negative rewards count, but only down to the beginning of the tier

  static void Describe(Schema<Ladder>& schema);
};

/// Divides the player's trophy points into ladders, levels and tiers, and defines the rewards of a match.
class ProgressionConfiguration : public Asset {
public:
  std::vector<Ladder> m_Ladders;
  std::optional<Reward> m_Victory, m_SecondPlace, m_Loss, m_Draw;
  std::optional<Reward> m_MostCapture, m_MostKills, m_LeastAmountOfDeaths;  // compared with the player's own team
  std::vector<UnlockData> m_InitialUnlocks;                                 // available to every player from the start

  /// Returns whether there is at least one ladder, and each ladder has at least one level.
  bool IsUsable() const;

  static void Describe(Schema<ProgressionConfiguration>& schema);
};

}  // namespace Zanter::Progression
