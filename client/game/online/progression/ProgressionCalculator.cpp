#include "client/game/online/progression/ProgressionCalculator.h"

#include "base/logging/Logs.h"

#include <algorithm>

namespace Zanter::Progression {

/// Tiers without width start at the same number of points. Only the last of them is kept.
void ProgressionCalculator::Initialize(const Progression::ProgressionConfiguration& configuration) {
  m_configuration = &configuration;
  m_scale.clear();
  int64_t threshold = 0;
  ProgressionStep step{.m_LadderIndex = -1};
  for (const Ladder& ladder : configuration.m_Ladders) {
    step = {.m_LadderIndex = step.m_LadderIndex + 1};
    for (const Level& level : ladder.m_Levels) {
      for (; step.m_Tier <= level.m_TiersCount; ++step.m_Tier) {
        m_scale[threshold] = step;
        threshold += level.m_RankingTrophyPointsPerTier;
      }
      step = {step.m_LadderIndex, step.m_Level + 1};
    }
  }
  m_scale[threshold] = step;
}

// Position in the progression

ProgressionCalculator::Scale::const_iterator ProgressionCalculator::EntryAt(int64_t points) const {
  return std::prev(m_scale.upper_bound(std::max<int64_t>(points, 0)));
}

const ProgressionStep* ProgressionCalculator::GetProgressionStep(int64_t points) const {
  return points < 0 ? nullptr : &EntryAt(points)->second;
}

int64_t ProgressionCalculator::GetTrophyPoints(int32_t ladderIndex, int32_t level, int32_t tier) const {
  const auto found = std::ranges::find(m_scale, ProgressionStep{ladderIndex, level, tier}, &Scale::value_type::second);
  return found == m_scale.end() ? -1 : found->first;
}

const Ladder& ProgressionCalculator::GetLadder(const ProgressionStep& step) const {
  return m_configuration->m_Ladders.at(size_t(step.m_LadderIndex));
}

const Level& ProgressionCalculator::GetLevel(const ProgressionStep& step) const {
  const std::vector<Level>& levels = GetLadder(step).m_Levels;
  if (size_t(step.m_Level) - 1 < levels.size()) return levels[size_t(step.m_Level) - 1];
  Logs::LogWarning(Logs::Cat::GAMEPLAY, "Could not find level {0}", step.m_Level);
  return levels.back();
}

float ProgressionCalculator::GetTierCompletion(int64_t points) const {
  if (!IsUnderWay(points)) return 0;
  const auto& [threshold, step] = *EntryAt(points);
  return float(points - threshold) / float(GetLevel(step).m_RankingTrophyPointsPerTier);
}

float ProgressionCalculator::GetLevelCompletion(int64_t points) const {
  if (!IsUnderWay(points)) return 0;
  const ProgressionStep& step = EntryAt(points)->second;
  return (GetTierCompletion(points) + float(step.m_Tier - 1)) / float(GetLevel(step).m_TiersCount);
}

int64_t ProgressionCalculator::GetNextTrophyPointsMilestone(int64_t points) const {
  return IsUnderWay(points) ? std::next(EntryAt(points))->first : GetMaxNumberOfTrophyPoints();
}

int64_t ProgressionCalculator::GetPreviousTrophyPointsMilestone(int64_t points) const {
  return points > 0 ? EntryAt(points - 1)->first : 0;
}

// Unlocks

UnlockList ProgressionCalculator::GetUnlocksBetween(int64_t oldPoints, int64_t currentPoints) const {
  UnlockList unlocks;
  if (oldPoints >= currentPoints) return unlocks;
  for (auto entry = EntryAt(oldPoints), last = EntryAt(currentPoints); entry != last; ++entry) {
    const ProgressionStep& next = std::next(entry)->second;
    if (next.m_Level != entry->second.m_Level) unlocks.push_back(&GetLevel(next).m_UnlockData);
  }
  return unlocks;
}

UnlockList ProgressionCalculator::GetUnlockDataByType(UnlockData::UnlockType type) const {
  UnlockList unlocks;
  for (const Ladder& ladder : m_configuration->m_Ladders) {
    for (const Level& level : ladder.m_Levels) {
      if (level.m_UnlockData.m_Type == type) unlocks.push_back(&level.m_UnlockData);
    }
  }
  return unlocks;
}

const UnlockData* ProgressionCalculator::GetLastUnlock(UnlockData::UnlockType type) const {
  const UnlockList unlocks = GetUnlockDataByType(type);
  return unlocks.empty() ? nullptr : unlocks.back();
}

// Rewards

int64_t ProgressionCalculator::IncrementTrophyPoints(int64_t currentPoints, std::vector<const Reward*>& rewards) const {
  const auto& [floor, step] = *EntryAt(currentPoints);
  const bool canLose = GetLadder(step).m_CanLosePointsToATier;
  std::erase_if(rewards, [&](const Reward* each) { return each->m_Points == 0 || (each->m_Points < 0 && !canLose); });
  const int64_t maximum = GetMaxNumberOfTrophyPoints();
  for (const Reward* reward : rewards) {
    currentPoints = std::clamp(std::min(currentPoints, maximum) + reward->m_Points, floor, maximum);
  }
  return currentPoints;
}

}  // namespace Zanter::Progression
