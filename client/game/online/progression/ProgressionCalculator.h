#pragma once
#include "client/game/online/progression/ProgressionConfiguration.h"

#include <map>

namespace Zanter::Progression {

/// A position on the progression scale.
struct ProgressionStep {
  int32_t m_LadderIndex = 0;
  int32_t m_Level = 1, m_Tier = 1;  // both start at 1, within the ladder and the level

  bool operator==(const ProgressionStep&) const = default;
};

/// Converts trophy points into ladders, levels and tiers. It arranges all tiers of the configuration one after the
/// other on a scale of trophy points. For example, a ladder whose first level has 3 tiers of 100 points, and whose
/// second level has 2 tiers of 200 points, results in:
///
///     points   0     100   200   300   500   700
///     level    1     1     1     2     2     3      the completion step, at the maximum
///     tier     1     2     3     1     2     1
class ProgressionCalculator {
public:
  /// Must be called before all other functions. The configuration must be usable (see IsUsable) and outlive the
  /// calculator.
  void Initialize(const Progression::ProgressionConfiguration& configuration);
  /// Returns null before Initialize.
  const Progression::ProgressionConfiguration* ProgressionConfiguration() const { return m_configuration; }

  int64_t GetMaxNumberOfTrophyPoints() const { return m_scale.rbegin()->first; }
  /// Returns null if `points` is negative.
  const ProgressionStep* GetProgressionStep(int64_t points) const;
  /// Returns the points at which the tier begins, or -1 if there is no such tier.
  int64_t GetTrophyPoints(int32_t ladderIndex, int32_t level, int32_t tier) const;
  /// Returns the last level, and logs a warning, if `step` is the completion step.
  const Level& GetLevel(const ProgressionStep& step) const;

  // These return a fraction from 0 to 1. They return 0 for negative points and at the maximum.
  float GetTierCompletion(int64_t points) const;
  float GetLevelCompletion(int64_t points) const;
  /// Returns the points at which the next tier begins. Returns the maximum if there is no next tier, or if `points` is
  /// negative.
  int64_t GetNextTrophyPointsMilestone(int64_t points) const;
  /// Returns the closest beginning of a tier that is below `points`, or 0 if there is none.
  int64_t GetPreviousTrophyPointsMilestone(int64_t points) const;

  const std::vector<UnlockData>& GetInitialUnlocks() const { return m_configuration->m_InitialUnlocks; }
  /// Returns the unlocks of the levels that the player reaches when the points increase. Reaching the completion step
  /// returns the unlock of the last level a second time.
  UnlockList GetUnlocksBetween(int64_t oldPoints, int64_t currentPoints) const;
  // These only consider the unlocks of levels, not the initial ones.
  UnlockList GetUnlockDataByType(UnlockData::UnlockType type) const;
  const UnlockData* GetLastUnlock(UnlockData::UnlockType type) const;

  /// Returns the points after a match. They never exceed the maximum, and never fall below the beginning of the tier
  /// in which the match started. Rewards that don't count are removed from the list.
  int64_t IncrementTrophyPoints(int64_t currentPoints, std::vector<const Reward*>& rewards) const;

private:
  using Scale = std::map<int64_t, ProgressionStep>;  // the key is the number of points at which the step begins

  /// Negative points are treated as 0.
  Scale::const_iterator EntryAt(int64_t points) const;
  const Ladder& GetLadder(const ProgressionStep& step) const;
  bool IsUnderWay(int64_t points) const { return points >= 0 && points < GetMaxNumberOfTrophyPoints(); }

  const Progression::ProgressionConfiguration* m_configuration = nullptr;
  Scale m_scale;
};

}  // namespace Zanter::Progression
