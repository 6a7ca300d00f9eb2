#include "client/ui/flow/manager/UIStates.h"

#include "base/events/NetworkEvents.h"
#include "base/settings/Settings.h"
#include "base/utils/Utils.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/LoadingCover.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/customization/UiPlayerCustomizerHelper.h"
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/flow/manager/MenuFlow.h"
#include "client/ui/flow/postmatch/PostMatchFlow.h"
#include "client/ui/flow/postmatch/UIControllerPostMatch.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/render/Renderer.h"
#include "engine/world/World.h"
#include "shared/assets/AvailableScenesData.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

ScreenManager& Screens() { return *ScreenManager::Get(); }
ClientFlow& Flow() { return Main::Instance->ClientFlow(); }
bool IsDevMenuFlow() { return Boot::Instance && Boot::Instance->LaunchCommandLineParams().m_DevMenuFlow; }

bool IsSkaterVisible() {
  const Ref<Menu> menu = Menu::Get();
  const Ref<UiPlayerCustomizerHelper> skater = menu ? menu->PlayerCustomizer() : nullptr;
  return skater && skater->IsVisible();
}

void LoadScene(const std::string& name, const Loader::CompletionCallback& onLoaded) {
  Main::Instance->Loader()->AddAdditiveSceneOperationRequest(Loader::RequestType::Loading, name, true, onLoaded);
}

/// If the scene is still loading, `onLoaded` won't be called any more.
void UnloadScene(const std::string& name, const Loader::CompletionCallback& onLoaded) {
  Main::Instance->Loader()->ClearActiveCompletionCallbacks(onLoaded);
  Main::Instance->Loader()->AddAdditiveSceneOperationRequest(Loader::RequestType::Unloading, name, false);
}

/// Keeps the last frame on the screen until the next scene is ready, but for a second at most, in case it can't be
/// loaded.
void KeepLastFrame() {
  World& world = Main::Instance->GetWorld();
  Renderer::Of(world).m_keepsLastFrameUntil = world.GetTime().RealTotal() + 1;
}
void ShowNewFrames() { Renderer::Of(Main::Instance->GetWorld()).m_keepsLastFrameUntil = 0; }

}  // namespace

// Booting

void UIManager::Booting::Enter() {
  using enum ClientFlow::BootingContext;
  Screens().DestroyAllScreens(false, false);
  const ClientFlow::BootingContext context = Flow().LastBootingContext();
  if (context == None) return;
  if (const Ref<LoadingCover> cover = Boot::Instance->LoadingCover(); cover && context == FirstBoot) {
    return cover->AddCompletionCallback(Bind<&Booting::OpenStartScreen>(this));
  }
  OpenStartScreen();
  if (Owner()->m_isUnattended) return;
  if (context == Afk) Screens().ShowPopupGeneric(PopupType::UserKickedOutBecauseAFK);
  if (context == Maintenance) Screens().ShowPopupGeneric(PopupType::UserLoggedOutForMaintenance);
}

void UIManager::Booting::OpenStartScreen() {
  // The player may already be signed in when the loading cover disappears.
  if (Activated()) {
    Screens().ChangeScreen(IsDevMenuFlow() ? ScreenType::DebugMatchConfigMenu : ScreenType::QorServiceConnection);
  }
  Boot::Instance->HideLoadingCoverScreen();
  Screens().Activate();
}

// SigningOut

/// Opens the sign-in screen, which signs the player in again.
void UIManager::SigningOut::Enter() {
  Screens().DestroyAllScreens(false, false);
  Screens().OpenScreen(ScreenType::QorServiceConnection);
}

// Menu

void UIManager::Menu::Enter() {
  m_wasLaunching = false;
  Screens().DestroyAllScreens(false, false);
  if (IsDevMenuFlow()) return Screens().OpenScreen(ScreenType::DebugMatchConfigMenu);
  LoadScene(Owner()->m_availableScenesData->MenuSceneName(), Bind<&Menu::OnMenuSceneLoaded>(this));
  KeepLastFrame();
}

void UIManager::Menu::OnMenuSceneLoaded(const std::string&, Loader::RequestType, bool) {
  m_hub.Add<&Menu::OnMatchMakingTicketCanceledEvent>(EventsContainer::Online::MatchMakingTicketCanceled, this);
  if (const Ref<Zanter::Menu> menu = Zanter::Menu::Get()) menu->OnSceneLoaded();
  if (Owner()->m_isUnattended) return;
  Owner()->m_menuFlow->Initialize();
  if (const std::string message = Settings::Online::MaintenanceMessage.Value(); !message.empty()) {
    Owner()->OnMaintenanceMessageEvent(message);
  }
}

Transition UIManager::Menu::Update() {
  if (IsSkaterVisible()) ShowNewFrames();
  if (IsDevMenuFlow()) return Continue;
  const bool wasLaunching = std::exchange(m_wasLaunching, Flow().IsLaunching());
  if (wasLaunching && !m_wasLaunching) Owner()->m_menuFlow->OnSearchEnded();
  Owner()->m_menuFlow->Update();
  return Continue;
}

void UIManager::Menu::Exit() {
  if (IsDevMenuFlow()) return;
  ShowNewFrames();
  m_hub.Clear();
  Owner()->m_menuFlow->Shutdown();
  UnloadScene(Owner()->m_availableScenesData->MenuSceneName(), Bind<&Menu::OnMenuSceneLoaded>(this));
}

void UIManager::Menu::OnMatchMakingTicketCanceledEvent(const ZanterResult& result) {
  if (result.IsSuccess()) Screens().ShowPopupGeneric(PopupType::InfoMatchmakingCancelled);
}

// Loading

void UIManager::Loading::Enter() {
  Screens().DestroyAllScreens(true, false);
  Screens().ShowLoadingScreen(true);
  if (Main::Instance->DataManager().m_gameOptionsConfig.AudioConfig().m_Subtitles == 1) {
    Screens().OpenScreen(ScreenType::Subtitles);
  }
}

/// Keeps the loading screen open if a match follows. Closing and reopening it would show the arena for a moment.
void UIManager::Loading::Exit() {
  if (ScreenManager::Get() && !Flow().IsInMatch() && !GameManager::IsInReplay()) Screens().ShowLoadingScreen(false);
}

// Hud

void UIManager::Hud::Enter() {
  m_IsLoadingScreenActive = true;
  Screens().DestroyAllScreens(true, true);
  Screens().ShowLoadingScreen(true);
  Screens().HideUbiquitousBackground();
  Screens().OverrideCamera(Utils::MainZanterCamera());
  Screens().OpenScreen(ScreenType::Hud);
  Screens().EnableMouse(true);
}

Transition UIManager::Hud::Update() {
  if (!m_IsLoadingScreenActive) return Continue;
  const Ref<GameManager> match = Main::Instance->GameManager();
  m_IsLoadingScreenActive = match && match->CurrentPhase() == GameManager::GameManagerPhase::Startup &&
                            // A replay has no server that would end the startup phase.
                            !match->ReplayManager().IsPlayingFileReplay();
  if (!m_IsLoadingScreenActive) Screens().ShowLoadingScreen(false);
  return Continue;
}

void UIManager::Hud::Exit() {
  if (!ScreenManager::Get()) return;  // the program is shutting down
  Screens().ShowLoadingScreen(false);
  Screens().OverrideCamera({});
  Screens().ShowUbiquitousBackground();
  Screens().EnableMouse(true);
}

// PostMatch

void UIManager::PostMatch::Enter() {
  LoadScene(Owner()->m_availableScenesData->EndMatchSceneName(), Bind<&PostMatch::OnPostMatchSceneLoaded>(this));
  Screens().DestroyAllScreens(true, true);
  KeepLastFrame();
  Owner()->GetUiController<UIControllerPostMatch>()->OnEnterPostMatch();
}

void UIManager::PostMatch::OnPostMatchSceneLoaded(const std::string&, Loader::RequestType, bool) {
  if (!Owner()->m_isUnattended) Owner()->m_postMatchFlow->Initialize();
}

Transition UIManager::PostMatch::Update() {
  if (Screens().GetScreenOnLayer(ScreenLayer::Main)) ShowNewFrames();
  Owner()->m_postMatchFlow->Update();
  if (Owner()->m_isUnattended && !Flow().IsEndingMatch()) {
    Flow().LeaveMatch(ClientFlow::MatchEndReason::MenuPostmatchOpen);
  }
  return Continue;
}

void UIManager::PostMatch::Exit() {
  ShowNewFrames();
  Owner()->m_postMatchFlow->Shutdown();
  UnloadScene(Owner()->m_availableScenesData->EndMatchSceneName(), Bind<&PostMatch::OnPostMatchSceneLoaded>(this));
  Owner()->GetUiController<UIControllerPostMatch>()->OnExitPostMatch();
}

// Error

void UIManager::Error::Enter() {
  const ZanterResult& result = Flow().GetErrorInfo().Error();
  const auto confirm = Bind<&Error::OnErrorConfirmed>(this);
  Screens().ShowLoadingScreen(false);  // the loading screen of a failed search would cover the popup
  Screens().ShowPopupZanterResultError(result.IsFailed() ? result : ZanterResult::Code::Generic_Error, confirm);
  if (Owner()->m_isUnattended) m_unattendedEnd = Main::Instance->GetWorld().After(UnattendedSeconds, confirm);
}

/// Closes the popup, because the next error couldn't show its own text while it is open.
void UIManager::Error::Exit() {
  m_unattendedEnd.Stop();
  if (ScreenManager::Get() && Screens().IsScreenOpen(ScreenType::ZanterResultError)) {
    Screens().CloseScreen(ScreenType::ZanterResultError);
  }
}

void UIManager::Error::OnErrorConfirmed() { Flow().ResetErrorState(); }

}  // namespace Zanter
