#include "client/flow/menus/MenuScreens.h"

#include "client/flow/models/MenuDataManager.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/hud/modes/Scoreboard.h"
#include "client/online/core/OnlineManager.h"
#include "client/online/profile/PlayerSlotModule.h"
#include "client/online/progression/PlayerStatsTracker.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/boot/Main.h"
#include "client/startup/settings/Settings.h"
#include "client/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

void ScreenMainMenu::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  m_ProgressionWidget->Initialize(false);
}

void ScreenMainMenu::OnOpen() {
  BaseScreen::OnOpen();
  if (!ShowSurveyPopup()) return;
  m_SurveyShownInSession = true;
  ScreenManager::Get()->OpenScreen(ScreenType::Survey);
}

bool ScreenMainMenu::ShowSurveyPopup() {
  PlayerSlotModule* slots = OnlineManager::Current()->PlayerSlotModule();
  return slots && slots->Progression().m_CurrentTrophyPoints >= Settings::Survey::RequiredTrophiesForSurvey.Value() &&
         !m_SurveyShownInSession && !Main::Instance->PlayerStatsTracker().LastMatchProcessed().empty() &&
         slots->Preferences().m_CanShowSurveyAgain;
}

bool ScreenMainMenu::BackInternal() {
  IMenuDataManager::Get().ShowQuitGameConfirmation();
  return true;
}

bool ScreenCharacterSelection::BackInternal() {
  if (!ScreenManager::Get()->IsScreenOpen(ScreenType::Loading))
    IMenuDataManager::Get().GoHome();  // else it ends the search
  return true;
}

void ScreenPostMatchResults::Describe(Schema<ScreenPostMatchResults>& schema) {
  using T = ScreenPostMatchResults;
  schema.Fields<&T::m_title, &T::m_rewards, &T::m_rewardTemplate, &T::m_ProgressionWidget>();
}

void ScreenPostMatchResults::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const DataManager& data = Main::Instance->DataManager();
  m_title->SetText(OutcomeText(data.m_LastEndMatchResults.m_ListOfWinningTeams, data.m_LastEndMatchResults.m_playerTeam,
                               data.m_LastEndMatchScoreboard.m_Scoreboard));
  PlayerStatsTracker& tracker = Main::Instance->PlayerStatsTracker();
  for (const Progression::Reward* reward : tracker.LastWonRewards())
    AddRow(reward->m_TevraId, Format(reward->m_Points > 0 ? "+{0}" : "{0}", reward->m_Points));
  for (const UnlockData* unlock = nullptr; tracker.UnlockTracker().TryGetNextUnlockData(unlock);) {
    if (unlock->m_UnlockCelebrationTemplate) AddRow(unlock->m_UnlockCelebrationTemplate->m_Title, "");
  }
  m_ProgressionWidget->Initialize(true);
}

void ScreenPostMatchResults::AddRow(int32_t line, const std::string& value) {
  const Ref<Node> row = GetWorld().Instantiate(m_rewardTemplate, {.m_parent = m_rewards.Get()});
  row->Child("name")->Find<Label>()->SetText(Tessaryn::Localization::LocalizationDB::Localize(line));
  row->Child("value")->Find<Label>()->SetText(value);
}

}  // namespace Zanter
