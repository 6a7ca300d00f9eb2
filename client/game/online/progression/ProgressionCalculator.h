#pragma once
#include "client/game/online/progression/ProgressionConfiguration.h"

#include <map>

namespace Zanter::Progression {

/// A place on the scale.
struct ProgressionStep {
  int32_t m_LadderIndex = 0;
  int32_t m_Level = 1, m_Tier = 1;  // from 1, within the ladder and the level

  bool operator==(const ProgressionStep&) const = default;
};

/// Lays the configuration's tiers end to end on a scale of trophy points, and answers all questions about it. A ladder
/// with a level of 3 tiers of 100 points and one of 2 tiers of 200 gives:
///
///     points   0     100   200   300   500   700
///     level    1     1     1     2     2     3      the completion step, at the maximum
///     tier     1     2     3     1     2     1
class ProgressionCalculator {
public:
  /// The configuration is usable, and outlives the calculator. Ask nothing before this.
  void Initialize(const Progression::ProgressionConfiguration& configuration);
  /// None before Initialize.
  const Progression::ProgressionConfiguration* ProgressionConfiguration() const { return m_configuration; }

  int64_t GetMaxNumberOfTrophyPoints() const { return m_scale.rbegin()->first; }
  /// None for negative points.
  const ProgressionStep* GetProgressionStep(int64_t points) const;
  /// Where that tier begins; -1 when there is no such tier.
  int64_t GetTrophyPoints(int32_t ladderIndex, int32_t level, int32_t tier) const;
  /// For the completion step the last level, and a warning.
  const Level& GetLevel(const ProgressionStep& step) const;

  // From 0 to 1; 0 off the scale and at the maximum.
  float GetTierCompletion(int64_t points) const;
  float GetLevelCompletion(int64_t points) const;
  /// The nearest beginning of a tier above the points; the maximum at most, and for negative points.
  int64_t GetNextTrophyPointsMilestone(int64_t points) const;
  /// The nearest one below them; 0 at least.
  int64_t GetPreviousTrophyPointsMilestone(int64_t points) const;

  const std::vector<UnlockData>& GetInitialUnlocks() const { return m_configuration->m_InitialUnlocks; }
  /// Those of the levels that a gain enters. The completion step counts as the last level once more.
  UnlockList GetUnlocksBetween(int64_t oldPoints, int64_t currentPoints) const;
  // Of the levels only.
  UnlockList GetUnlockDataByType(UnlockData::UnlockType type) const;
  const UnlockData* GetLastUnlock(UnlockData::UnlockType type) const;

  /// The points after a match: never above the maximum, nor below the tier in which the match began. Rewards that don't
  /// count are taken out of the list.
  int64_t IncrementTrophyPoints(int64_t currentPoints, std::vector<const Reward*>& rewards) const;

private:
  using Scale = std::map<int64_t, ProgressionStep>;  // by the points at which a step begins

  /// Points below the scale count as 0.
  Scale::const_iterator EntryAt(int64_t points) const;
  const Ladder& GetLadder(const ProgressionStep& step) const;
  bool IsUnderWay(int64_t points) const { return points >= 0 && points < GetMaxNumberOfTrophyPoints(); }

  const Progression::ProgressionConfiguration* m_configuration = nullptr;
  Scale m_scale;
};

}  // namespace Zanter::Progression
