#include "client/ui/flow/models/ProgressionDataManager.h"

#include "base/binding/DataInterface.h"
#include "base/utils/FormatUtils.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/startup/boot/Main.h"

namespace Zanter {

/// CurrentUnlock isn't bindable, because only code uses it.
void IProgressionDataManager::Describe(Schema<IProgressionDataManager>& s) {
  using I = IProgressionDataManager;
  Loomark::Bindable<&I::ProgressionCompleted, &I::CurrentTrophyPoints, &I::PreviousLevel,
                    &I::PreviousLevelProgressFraction, &I::CurrentLevel, &I::NextLevel, &I::LevelProgressFraction,
                    &I::LadderIndex>(s);
}

ProgressionDataManager::ProgressionDataManager(bool fillParameters) : BaseDataManager(fillParameters) {
  Main::Instance->PlayerStatsTracker().ProgressionUpdated.Add(
      Bind<&ProgressionDataManager::UpdateProgressionAfterMatch>(this));
  OnlineManager::Current()->ConnectToModule<PlayerSlotModule>(
      Bind<&ProgressionDataManager::OnPlayerSlotModuleChanged>(this), true, false);
}

std::string ProgressionDataManager::PreviousLevel() const { return FormatUtils::FormatToRoman(m_PreviousLevel); }
std::string ProgressionDataManager::CurrentLevel() const { return FormatUtils::FormatToRoman(m_CurrentLevel); }
std::string ProgressionDataManager::NextLevel() const { return FormatUtils::FormatToRoman(m_CurrentLevel + 1); }

void ProgressionDataManager::OnPlayerSlotModuleChanged(OnlineModule& module, bool running) {
  if (!running) return;
  const PlayerSlot::ProgressionData& progression = static_cast<PlayerSlotModule&>(module).Progression();
  m_CurrentLevel = progression.m_CurrentLevel;
  m_LadderIndex = progression.m_CurrentLadder;
  SetTrophyPoints(progression.m_CurrentTrophyPoints);
  SetInitialised(true);
}

void ProgressionDataManager::SetTrophyPoints(int64_t points) {
  const auto& calculator = Main::Instance->PlayerStatsTracker().ProgressionCalculator();
  m_CurrentTrophyPoints = points;
  m_ProgressionCompleted = calculator.ProgressionConfiguration() && points == calculator.GetMaxNumberOfTrophyPoints();
}

void ProgressionDataManager::UpdateProgressionAfterMatch(const PlayerStatsTracker::ProgressionChange& change) {
  m_LadderIndex = change.m_ladderIndex;
  m_CurrentLevel = change.m_level;
  m_CurrentLevelProgression = change.m_levelCompletion;
  m_PreviousLevel = change.m_previousLevel;
  m_PreviousLevelProgress = change.m_previousLevelCompletion;
  SetTrophyPoints(change.m_trophyPoints);
  CallOnChanged<&IProgressionDataManager::LadderIndex>();
  AnnounceLevels();
  CallOnChanged<&IProgressionDataManager::ProgressionCompleted>();
  CallOnChanged<&IProgressionDataManager::CurrentTrophyPoints>();
}

void ProgressionDataManager::UpdateProgressionAnimation(int32_t level, float progress) {
  m_PreviousLevel = m_CurrentLevel = level;
  m_PreviousLevelProgress = progress;
  AnnounceLevels();
}

void ProgressionDataManager::AnnounceLevels() {
  using I = IProgressionDataManager;
  CallOnChanged<&I::CurrentLevel>();
  CallOnChanged<&I::NextLevel>();
  CallOnChanged<&I::LevelProgressFraction>();
  CallOnChanged<&I::PreviousLevel>();
  CallOnChanged<&I::PreviousLevelProgressFraction>();
}

void ProgressionDataManagerMock::Describe(Schema<ProgressionDataManagerMock>& schema) {
  using T = ProgressionDataManagerMock;
  schema.Fields<&T::m_ProgressionCompleted, &T::m_CurrentTrophyPoints, &T::m_PreviousLevel,
                &T::m_PreviousLevelProgressFraction, &T::m_CurrentLevel, &T::m_LevelProgressFraction, &T::m_LadderIndex,
                &T::m_CurrentUnlock>();
}

}  // namespace Zanter
