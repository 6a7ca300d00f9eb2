/*
 * Answers the menus' buttons by passing them on to the screen manager, the post-match flow, the
 * client flow or Boot, and keeps no state of its own. Screens bind to the members listed in
 * Describe, while other code goes through Get.
 */
#include "client/flow/models/MenuDataManager.h"

#include "client/binding/core/DataInterface.h"
#include "client/binding/core/DependencyInjector.h"
#include "client/flow/client/ClientFlow.h"
#include "client/flow/manager/UIManager.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/foundation/events/GameplayEvents.h"
#include "client/online/core/OnlineUtils.h"
#include "client/startup/boot/Boot.h"
#include "client/startup/boot/Main.h"

namespace Zanter {

void IMenuDataManager::Describe(Schema<IMenuDataManager>& s) {
  using I = IMenuDataManager;
  Loomark::Bindable<&I::ContinueFromPostMatchScoreboard, &I::ContinueFromPostMatchResults, &I::MainMenu_PressPlay,
                    &I::ClosePopupScreen, &I::OpenOptions, &I::CloseOptions, &I::ShowLeaveMatchConfirmation,
                    &I::ShowQuitGameConfirmation, &I::GoHome, &I::ProfileId, &I::ApplicationId, &I::DevMenuFlow>(s);
}

// Needs the manager to be registered already, which UIManager::Initialize sees to.
IMenuDataManager& IMenuDataManager::Get() {
  return *Loomark::DependencyInjector::instance().GetDependency<IMenuDataManager>();
}

std::string MenuDataManager::ProfileId() const { return OnlineUtils::ProfileId(); }
std::string_view MenuDataManager::ApplicationId() const { return OnlineUtils::ApplicationId; }
bool MenuDataManager::DevMenuFlow() const { return Boot::Instance->LaunchCommandLineParams().m_DevMenuFlow; }

void MenuDataManager::MainMenu_PressPlay() { ScreenManager::Get()->ChangeScreen(ScreenType::CharacterSelection); }
void MenuDataManager::GoHome() { ScreenManager::Get()->ChangeScreen(ScreenType::MainMenu); }
void MenuDataManager::OpenOptions() { ScreenManager::Get()->OpenScreen(ScreenType::Options); }

void MenuDataManager::CloseOptions() {
  // ShowLeaveMatchConfirmation calls this whether or not the options are open, hence the check.
  if (ScreenManager::Get()->IsScreenOpen(ScreenType::Options)) ScreenManager::Get()->CloseScreen(ScreenType::Options);
}

// Both continue buttons take the same step; where it leads depends on the state the flow is in.
void MenuDataManager::ContinueFromPostMatchScoreboard() { Main::Instance->UIManager().PostMatchFlow().GoToNextState(); }
void MenuDataManager::ContinueFromPostMatchResults() { Main::Instance->UIManager().PostMatchFlow().GoToNextState(); }

void MenuDataManager::ClosePopupScreen() {
  // Only the modal popup is closed here. Otherwise an error is logged and the method returns
  // before the event, so listeners aren't told that a popup went away when none was open.
  if (!ScreenManager::Get()->IsScreenOpen(ScreenType::PopupModal)) {
    return Logs::LogError(Logs::Cat::UI, "Cannot close PopupScreen - Make sure type is supported from MenuDataManager");
  }
  ScreenManager::Get()->CloseScreen(ScreenType::PopupModal);
  EventsContainer::Gameplay::FireModalPopupDisplayed(false);
}

void MenuDataManager::ShowLeaveMatchConfirmation() {
  constexpr int32_t Title = 317, Question = 314, Leave = 316, Stay = 315;
  // The options make way for the question, and declining opens them again.
  CloseOptions();
  const auto leave = [] { Main::Instance->ClientFlow().LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit); };
  // The callbacks follow the order of the button texts, Leave first and Stay second.
  ScreenManager::Get()->ShowModalConfirmation(Title, Question, Leave, Stay, Bind(this, leave),
                                              Bind<&MenuDataManager::OpenOptions>(this));
}

void MenuDataManager::ShowQuitGameConfirmation() {
  constexpr int32_t Title = 409, Question = 410, Quit = 411, Stay = 412;
  // No callback is given for staying, since no screen was closed to ask.
  ScreenManager::Get()->ShowModalConfirmation(Title, Question, Quit, Stay,
                                              Bind<&Boot::RequestShutdown>(Boot::Instance.Get()));
}

}  // namespace Zanter
