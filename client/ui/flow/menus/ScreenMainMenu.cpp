#include "client/ui/flow/menus/ScreenMainMenu.h"

#include "base/settings/Settings.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/menus/UIPanelMainMenuDynamicSlideshow.h"
#include "client/ui/flow/models/MenuDataManager.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/flow/screens/ScreenMaps.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

/// Loads the screens that can be opened from the main menu, one per frame, so that they open without delay.
Routine LoadScreensAhead(std::reference_wrapper<Content> content) {
  using enum ScreenType;
  static constexpr ScreenType Screens[] = {CharacterSelection, PlayerCustomization, PopupProgression, Options};
  for (const ScreenType screen : Screens) {
    auto reading = content.get().Prepare(Format("{0}{1}", ScreenTypeMap::Folder, screen));
    co_await reading;
    ScreenTypeMap::GetValue(content, screen);
  }
}

}  // namespace

void ScreenMainMenu::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  m_ProgressionWidget->Initialize(false);
  const auto slideshow = GetNode().Find<UIPanelMainMenuDynamicSlideshow>(In::Children);
  if (slideshow) slideshow->InitializePanelManager(PanelManager());
  if (Main::Instance) Run(LoadScreensAhead(*GetWorld().Get<Content>()));
}

void ScreenMainMenu::OnOpen() {
  BaseScreen::OnOpen();
  if (!ShowSurveyPopup()) return;
  m_SurveyShownInSession = true;
  ScreenManager::Get()->OpenScreen(ScreenType::Survey);
}

/// Returns false while the post-match screens are still open below this one, because closing them would also close the
/// survey.
bool ScreenMainMenu::ShowSurveyPopup() {
  PlayerSlotModule* slots = OnlineManager::Current() ? OnlineManager::Current()->PlayerSlotModule() : nullptr;
  return slots && GetWorld().Get<ClientFlow>()->IsIdle() &&
         slots->Progression().m_CurrentTrophyPoints >= Settings::Survey::RequiredTrophiesForSurvey.Value() &&
         !m_SurveyShownInSession && !Main::Instance->PlayerStatsTracker().LastMatchProcessed().empty() &&
         slots->Preferences().m_CanShowSurveyAgain;
}

bool ScreenMainMenu::BackInternal() {
  if (!IsClosing()) IMenuDataManager::Get().ShowQuitGameConfirmation();
  return true;
}

}  // namespace Zanter
