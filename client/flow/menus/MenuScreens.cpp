/*
 * Runs the main menu: it readies the progression widget and the slideshow, may open the survey on
 * top when the menu opens, and turns the back input into a question whether to quit.
 */
#include "client/flow/menus/MenuScreens.h"

#include "client/flow/menus/MainMenuPanels.h"
#include "client/flow/models/MenuDataManager.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/online/core/OnlineManager.h"
#include "client/online/profile/PlayerSlotModule.h"
#include "client/online/progression/PlayerStatsTracker.h"
#include "client/startup/boot/Main.h"
#include "client/startup/settings/Settings.h"

namespace Zanter {

void ScreenMainMenu::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  m_ProgressionWidget->Initialize(false);
  const auto slideshow = GetNode().Find<UIPanelMainMenuDynamicSlideshow>(In::Children);
  // The slideshow is optional among the children; where there is one, it is given this screen's
  // panel manager.
  if (slideshow) slideshow->InitializePanelManager(PanelManager());
}

void ScreenMainMenu::OnOpen() {
  BaseScreen::OnOpen();
  if (!ShowSurveyPopup()) return;
  m_SurveyShownInSession = true;
  ScreenManager::Get()->OpenScreen(ScreenType::Survey);
}

// Needs enough trophy points, a processed match and a preference that still allows the survey;
// without an online manager or slots the answer is no. OnOpen sets the session flag, so opening
// the menu again doesn't repeat it.
bool ScreenMainMenu::ShowSurveyPopup() {
  PlayerSlotModule* slots = OnlineManager::Current() ? OnlineManager::Current()->PlayerSlotModule() : nullptr;
  return slots && slots->Progression().m_CurrentTrophyPoints >= Settings::Survey::RequiredTrophiesForSurvey.Value() &&
         !m_SurveyShownInSession && !Main::Instance->PlayerStatsTracker().LastMatchProcessed().empty() &&
         slots->Preferences().m_CanShowSurveyAgain;
}

bool ScreenMainMenu::BackInternal() {
  IMenuDataManager::Get().ShowQuitGameConfirmation();
  return true;
}

}  // namespace Zanter
