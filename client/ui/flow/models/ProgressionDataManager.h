#pragma once
#include "base/binding/BaseMockData.h"
#include "client/game/match/ending/PlayerStatsTracker.h"

namespace Zanter {

/// The player's progress through the levels, now and before the last match. Fractions range from 0 to 1.
class IProgressionDataManager : public virtual Loomark::IBaseDataManager {
public:
  virtual bool ProgressionCompleted() const = 0;
  virtual int64_t CurrentTrophyPoints() const = 0;
  virtual std::string PreviousLevel() const = 0;
  virtual float PreviousLevelProgressFraction() const = 0;
  virtual std::string CurrentLevel() const = 0;
  virtual std::string NextLevel() const = 0;
  virtual float LevelProgressFraction() const = 0;
  virtual int32_t LadderIndex() const = 0;
  /// The unlocked item that is being celebrated, or null.
  virtual const UnlockData* CurrentUnlock() const = 0;
  static void Describe(Schema<IProgressionDataManager>&);
};

/// Displays levels as Roman numerals.
class ProgressionDataManager : public Loomark::BaseDataManager, public IProgressionDataManager {
public:
  explicit ProgressionDataManager(bool fillParameters);

  bool ProgressionCompleted() const override { return m_ProgressionCompleted; }
  int64_t CurrentTrophyPoints() const override { return m_CurrentTrophyPoints; }
  std::string PreviousLevel() const override;
  float PreviousLevelProgressFraction() const override { return m_PreviousLevelProgress; }
  std::string CurrentLevel() const override;
  std::string NextLevel() const override;
  float LevelProgressFraction() const override { return m_CurrentLevelProgression; }
  int32_t LadderIndex() const override { return m_LadderIndex; }
  const UnlockData* CurrentUnlock() const override { return m_CurrentUnlock; }
  void SetCurrentUnlock(const UnlockData* unlock) { m_CurrentUnlock = unlock; }

  void UpdateProgressionAfterMatch(const PlayerStatsTracker::ProgressionChange& change);
  /// Sets the values displayed during the animation from the previous level to the current one.
  void UpdateProgressionAnimation(int32_t level, float progress);

private:
  void OnPlayerSlotModuleChanged(OnlineModule& module, bool running);
  void SetTrophyPoints(int64_t points);
  void AnnounceLevels();

  int32_t m_PreviousLevel = 0;
  float m_PreviousLevelProgress = 0;
  int32_t m_CurrentLevel = 0;
  float m_CurrentLevelProgression = 0;
  bool m_ProgressionCompleted = false;
  int64_t m_CurrentTrophyPoints = 0;
  int32_t m_LadderIndex = 0;
  const UnlockData* m_CurrentUnlock = nullptr;  // owned by the progression's configuration
};

class ProgressionDataManagerMock : public Loomark::BaseMockData, public IProgressionDataManager {
public:
  bool ProgressionCompleted() const override { return m_ProgressionCompleted; }
  int64_t CurrentTrophyPoints() const override { return m_CurrentTrophyPoints; }
  std::string PreviousLevel() const override { return std::to_string(m_PreviousLevel); }
  float PreviousLevelProgressFraction() const override { return m_PreviousLevelProgressFraction; }
  std::string CurrentLevel() const override { return std::to_string(m_CurrentLevel); }
  std::string NextLevel() const override { return std::to_string(m_CurrentLevel + 1); }
  float LevelProgressFraction() const override { return m_LevelProgressFraction; }
  int32_t LadderIndex() const override { return m_LadderIndex; }
  const UnlockData* CurrentUnlock() const override { return &m_CurrentUnlock; }
  static void Describe(Schema<ProgressionDataManagerMock>& schema);

private:
  bool m_ProgressionCompleted = false;
  int64_t m_CurrentTrophyPoints = 0;
  int32_t m_PreviousLevel = 0;
  float m_PreviousLevelProgressFraction = 0;
  int32_t m_CurrentLevel = 1;
  float m_LevelProgressFraction = 0;
  int32_t m_LadderIndex = 0;
  UnlockData m_CurrentUnlock;
};

}  // namespace Zanter
