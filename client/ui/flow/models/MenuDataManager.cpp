#include "client/ui/flow/models/MenuDataManager.h"

#include "base/binding/DataInterface.h"
#include "base/binding/DependencyInjector.h"
#include "base/events/GameplayEvents.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/models/ProgressionDataManager.h"
#include "client/ui/flow/models/WeaponSelectionUIDataManager.h"
#include "client/ui/flow/onboarding/UIControllerProgression.h"
#include "client/ui/flow/options/PopupOptions.h"
#include "client/ui/flow/postmatch/PostMatchFlow.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

void CloseIfOpen(ScreenType type) {
  if (ScreenManager::Get()->IsScreenOpen(type)) ScreenManager::Get()->CloseScreen(type);
}

}  // namespace

void IMenuDataManager::Describe(Schema<IMenuDataManager>& s) {
  using I = IMenuDataManager;
  Loomark::Bindable<&I::ContinueFromPostMatchScoreboard, &I::ContinueFromPostMatchResults,
                    &I::ContinueFromGenericUnlockReward, &I::ContinueFromWeaponTutorial, &I::MainMenu_PressPlay,
                    &I::ClosePopupScreen, &I::OpenOptions, &I::CloseOptions, &I::OpenProgression, &I::CloseProgression,
                    &I::ShowLeaveMatchConfirmation, &I::ShowQuitGameConfirmation, &I::GoHome,
                    &I::GoToCharacterInformation, &I::CloseCharacterInformation, &I::GoToHeroOverview,
                    &I::CloseHeroOverview, &I::FtueCompleted, &I::ProfileId, &I::ApplicationId, &I::DevMenuFlow>(s);
}

IMenuDataManager& IMenuDataManager::Get() {
  return *Loomark::DependencyInjector::instance().GetDependency<IMenuDataManager>();
}

/// If the options are already open below the tabs, only closes the tabs.
void MenuCommands::OpenOptions() {
  if (ScreenManager::Get()->IsScreenOpen(ScreenType::Options)) return CloseIfOpen(ScreenType::Control);
  ScreenManager::Get()->OpenScreen(ScreenType::Options);
}
void MenuCommands::CloseOptions() { CloseIfOpen(ScreenType::Options); }
void MenuCommands::OpenProgression() { ScreenManager::Get()->OpenScreen(ScreenType::PopupProgression); }
void MenuCommands::CloseProgression() { CloseIfOpen(ScreenType::PopupProgression); }
void MenuCommands::GoHome() { ScreenManager::Get()->ChangeScreen(ScreenType::MainMenu); }
void MenuCommands::GoToCharacterInformation() { ScreenManager::Get()->ChangeScreen(ScreenType::CharacterInformation); }

// The manager

MenuDataManager::MenuDataManager(bool fillParameters) : BaseDataManager(fillParameters) {
  OnlineManager::Current()->ConnectToModule<PlayerSlotModule>(
      Bind<&MenuDataManager::OnPlayerSlotModuleRunningChanged>(this), true, false);
  UIControllerProgression::Get()->OnDataUpdated.Add(Bind<&MenuDataManager::OnProgressionDataUpdated>(this));
  m_DevMenuFlow = Boot::Instance->LaunchCommandLineParams().m_DevMenuFlow;
}

bool PlaysWithoutSaveSlots() {
  const OnlineManager* online = OnlineManager::Current();
  return online && online->IsRunningAuthenticated(false) && !online->IsStarting<PlayerSlotModule>() &&
         !online->PlayerSlotModule();
}

/// Returns true in a client without save slots. Otherwise no button of the menus would work there, not even the one
/// that quits.
bool MenuDataManager::AutoIntialised() const { return PlaysWithoutSaveSlots(); }

void MenuDataManager::OnPlayerSlotModuleRunningChanged(OnlineModule&, bool running) {
  if (running) SetInitialised(true);
}

void MenuDataManager::OnProgressionDataUpdated() {
  m_FtueCompleted = UIControllerProgression::Get()->IsOnboardingFinished();
  CallOnChanged<&IMenuDataManager::FtueCompleted>();
}

std::string MenuDataManager::ProfileId() const { return OnlineUtils::ProfileId(); }
std::string_view MenuDataManager::ApplicationId() const { return OnlineUtils::ApplicationId; }

void MenuDataManager::ContinueFromPostMatchScoreboard() { UIManager::Get().PostMatchFlow().GoToNextState(); }
void MenuDataManager::ContinueFromPostMatchResults() { UIManager::Get().PostMatchFlow().GoToNextState(); }

void MenuDataManager::ContinueFromGenericUnlockReward() {
  const UnlockData* unlock = UIManager::Get().ProgressionDataManager()->CurrentUnlock();
  if (!unlock || unlock->m_Type != UnlockData::UnlockType::Character) return ContinueFromWeaponTutorial();
  ScreenManager::Get()->OpenScreen(ScreenType::HeroOverview, unlock->m_CharacterUnlocked->m_PawnWeaponClass);
}

void MenuDataManager::ContinueFromWeaponTutorial() {
  UIManager::Get().PostMatchFlow().GoToNextState();
  ScreenManager::Get()->OpenScreen(ScreenType::MainMenu);
}

void MenuDataManager::MainMenu_PressPlay() { ScreenManager::Get()->ChangeScreen(ScreenType::CharacterSelection); }
void MenuDataManager::CloseCharacterInformation() {
  ScreenManager::Get()->CloseScreen(ScreenType::CharacterInformation);
}
void MenuDataManager::CloseHeroOverview() { ScreenManager::Get()->CloseScreen(ScreenType::HeroOverview); }

void MenuDataManager::GoToHeroOverview() {
  const int selected = UIManager::Get().WeaponSelectionUIDataManager()->GetSelectedWeapon();
  ScreenManager::Get()->OpenScreen(ScreenType::HeroOverview,
                                   WeaponSelectionUIDataManager::GetCharacterInfo(selected).m_weaponClass);
}

void MenuDataManager::ClosePopupScreen() {
  if (!ScreenManager::Get()->IsScreenOpen(ScreenType::PopupModal)) {
    return Logs::LogError(Logs::Cat::UI, "Cannot close PopupScreen - Make sure type is supported from MenuDataManager");
  }
  ScreenManager::Get()->CloseScreen(ScreenType::PopupModal);
  EventsContainer::Gameplay::FireModalPopupDisplayed(false);
}

void MenuDataManager::ShowLeaveMatchConfirmation() {
  constexpr int32_t Title = 317, Question = 314, Leave = 316, Stay = 315;
  CloseOptions();
  const auto leave = [] { Main::Instance->ClientFlow().LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit); };
  const auto stay = [] { ScreenManager::Get()->OpenScreen(ScreenType::Options, PopupOptions::AtLeaveMatch{}); };
  ScreenManager::Get()->ShowModalConfirmation(Title, Question, Leave, Stay, Bind(this, leave), Bind(this, stay));
}

void MenuDataManager::ShowQuitGameConfirmation() {
  constexpr int32_t Title = 409, Question = 410, Quit = 411, Stay = 412;
  ScreenManager::Get()->ShowModalConfirmation(Title, Question, Quit, Stay,
                                              Bind<&Boot::RequestShutdown>(Boot::Instance.Get()));
}

// The mock

void MenuDataManagerMock::Describe(Schema<MenuDataManagerMock>& schema) {
  using T = MenuDataManagerMock;
  schema.Fields<&T::m_FtueCompleted, &T::m_ProfileId, &T::m_ApplicationId, &T::m_DevMenuFlow>();
}

void MenuDataManagerMock::ContinueFromPostMatchScoreboard() {
  ScreenManager::Get()->ChangeScreen(ScreenType::PostMatchResults);
}
void MenuDataManagerMock::ContinueFromPostMatchResults() {
  ScreenManager::Get()->ChangeScreen(ScreenType::GenericUnlockReward);
}
void MenuDataManagerMock::ContinueFromGenericUnlockReward() {
  ScreenManager::Get()->ChangeScreen(ScreenType::WeaponTutorial);
}
void MenuDataManagerMock::ContinueFromWeaponTutorial() {
  ScreenManager::Get()->ChangeScreen(ScreenType::FTUE_NameInput);
}
void MenuDataManagerMock::CloseCharacterInformation() { CloseIfOpen(ScreenType::CharacterInformation); }
void MenuDataManagerMock::GoToHeroOverview() { ScreenManager::Get()->OpenScreen(ScreenType::HeroOverview); }
void MenuDataManagerMock::CloseHeroOverview() { CloseIfOpen(ScreenType::HeroOverview); }

void MenuDataManagerMock::ClosePopupScreen() {
  Logs::LogWarning(Logs::Cat::UI, "Not implemented ClosePopupScreen() from MenuDataManagerMock");
}

}  // namespace Zanter
