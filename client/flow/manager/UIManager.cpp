/*
 * Follows the client flow's state and swaps the screens to match. Initialize makes the data
 * managers, subscribes to the flow and requests the menu scene; after that, transition events are
 * mapped to this class's own coarser states, and ChangeTo leaves the old one and enters the new.
 * Update polls for what the events don't cover: logging in, cancelling a search and lifting the
 * loading screen off the HUD. The unattended flag, read from the launch options, makes the
 * entering methods skip what waits for a person. Main and its client flow have to exist before
 * Initialize runs.
 */
#include "client/flow/manager/UIManager.h"

#include "client/binding/core/DependencyInjector.h"
#include "client/flow/models/MenuDataManager.h"
#include "client/flow/models/WeaponSelectionUIDataManager.h"
#include "client/flow/roots/LoadingCover.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/hud/models/GameModeDataManager.h"
#include "client/hud/models/HudDataManager.h"
#include "client/input/data/InputActionIds.h"
#include "client/match/root/GameManager.h"
#include "client/startup/assets/AvailableScenesData.h"
#include "client/startup/boot/Boot.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/boot/Main.h"
#include "client/startup/settings/Settings.h"
#include "client/ui_toolkit/localization/LocalizationDBBinder.h"
#include "engine/content/Content.h"
#include "engine/input/Input.h"

namespace Zanter {

namespace {

ScreenManager& Screens() { return *Main::Instance->ScreenManager(); }
ClientFlow& Flow() { return Main::Instance->ClientFlow(); }

}  // namespace

void UIManager::Initialize() {
  m_isUnattended = Boot::Instance->LaunchCommandLineParams().m_ClientAutoStartMatch;
  // The managers are made before the menu scene is requested, so that its screens find them when
  // they bind.
  auto& injector = Loomark::DependencyInjector::instance();
  injector.InitiateObject<MenuDataManager>();
  injector.InitiateObject<HudDataManager>();
  injector.InitiateObject<GameModeDataManager>();
  injector.InitiateObject<WeaponSelectionUIDataManager>();
  Tessaryn::Localization::LocalizationDB::RegisterStringBinder(std::make_shared<LocalizationDBBinder>(false));
  Flow().AppliedStateTransition.Add(Bind<&UIManager::OnClientFlowAppliedStateTransitionEvent>(this));
  Flow().MaintenanceMessage.Add(Bind<&UIManager::OnMaintenanceMessageEvent>(this));

  Main& main = *Main::Instance;
  const Ref<AvailableScenesData> scenes = AvailableScenesData::GetOrLoadAsset(*main.GetWorld().Get<Content>());
  // Without the asset no menu scene is requested, but the data managers exist and the flow's
  // events stay connected.
  if (!scenes) return;
  main.Loader()->AddAdditiveSceneOperationRequest(Loader::RequestType::Loading, scenes->MenuSceneName(), true,
                                                  Bind<&UIManager::OnMenuSceneLoaded>(this));
}

// Removes the handlers bound to this manager, and stops the error timer so that it can't reset the
// flow afterwards.
void UIManager::Shutdown() {
  m_errorEnd.Stop();
  Flow().AppliedStateTransition.RemoveAllOf(this);
  Flow().MaintenanceMessage.RemoveAllOf(this);
}

void UIManager::OnMenuSceneLoaded(const std::string&, Loader::RequestType, bool) {
  if (!Boot::Instance || !Boot::Instance->LoadingCover()) return;
  Boot::Instance->LoadingCover()->AddCompletionCallback(Bind<&Boot::HideLoadingCoverScreen>(Boot::Instance.Get()));
}

void UIManager::OnMaintenanceMessageEvent(const std::string& message) {
  Screens().ShowPopupDynamicDefaultTemplate("Informations", message);
}

void UIManager::Update() {
  if (Flow().IsLoggedOut()) Flow().RequestLogin(Flow().Email(), Flow().Password());
  if (m_state == State::Menu) UpdateMenu();
  if (m_state != State::Hud || !m_IsLoadingScreenActive) return;
  const Ref<GameManager> match = Main::Instance->GameManager();
  // The HUD opens while the match may still be starting, so the phase is polled until it is no
  // longer Startup. A missing match ends the wait too, and the cleared flag stops the polling
  // until the next EnterHud.
  m_IsLoadingScreenActive = match && match->CurrentPhase() == GameManager::GameManagerPhase::Startup;
  if (!m_IsLoadingScreenActive) Screens().ShowLoadingScreen(false);
}

// States -------------------------------------------------------------------------------------------------------------

void UIManager::OnClientFlowAppliedStateTransitionEvent(FlowState, FlowState currentState) {
  switch (currentState) {
    // These leave the present screens standing. m_state keeps its value, so a later transition
    // still runs the right exit step.
    case FlowState::None:
    case FlowState::StateLogin: return;
    case FlowState::Booting: return ChangeTo(State::Booting);
    case FlowState::Idle: return ChangeTo(State::Menu);
    case FlowState::RematchConfirmed:
    case FlowState::StartingMatch:
    case FlowState::FileReplay: return ChangeTo(State::Loading);
    case FlowState::Match: return ChangeTo(State::Hud);
    case FlowState::EndingMatch: return;  // it lasts a frame
    case FlowState::PostMatch: return ChangeTo(State::PostMatch);
    case FlowState::StateError: return ChangeTo(State::Error);
  }
}

// An unchanged state is not skipped: a second error in a row runs ExitError and then EnterError,
// which replaces the popup and restarts the timer.
void UIManager::ChangeTo(State state) {
  // Set before the exit and enter steps, so that a transition raised inside one of them finds the
  // new state as its previous one.
  const State previous = std::exchange(m_state, state);
  if (previous == State::Error) ExitError();
  // Also runs after an unattended match, for which Begin was not called.
  if (previous == State::PostMatch) m_postMatchFlow.Shutdown();
  switch (state) {
    case State::Booting: return EnterBooting();
    case State::Menu: return EnterMenu();
    case State::Loading: return EnterLoading();
    case State::Hud: return EnterHud();
    case State::PostMatch: return EnterPostMatch();
    case State::Error: return EnterError();
  }
}

void UIManager::EnterBooting() { Screens().DestroyAllScreens(false, false); }

void UIManager::EnterMenu() {
  Screens().DestroyAllScreens(false, false);
  Screens().EnableMouse(true);
  if (m_isUnattended) return;
  Screens().OpenScreen(ScreenType::MainMenu);
  if (const std::string message = Settings::Online::MaintenanceMessage.Value(); !message.empty())
    OnMaintenanceMessageEvent(message);
}

/// The back input ends a search.
void UIManager::UpdateMenu() {
  const bool isSearching = Flow().CanCancelLaunch() && Screens().IsScreenOpen(ScreenType::Loading);
  // The order counts: CancelLaunch is reached only during a search and on the press itself, and
  // the loading screen stays up if it returns false.
  if (!isSearching || !Main::Instance->GetWorld().Get<Input>()->WentDown(InputActionIds::MenuB) ||
      !Flow().CancelLaunch())
    return;
  Screens().ShowLoadingScreen(false);
}

void UIManager::EnterLoading() {
  Screens().DestroyAllScreens(true, false);
  if (!Flow().IsStartingMatch()) return;  // a replay shows itself
  Screens().ShowLoadingScreen(true);
  if (Main::Instance->DataManager().m_gameOptionsConfig.AudioConfig().m_Subtitles == 1)
    Screens().OpenScreen(ScreenType::Subtitles);
}

void UIManager::EnterHud() {
  m_IsLoadingScreenActive = true;
  Screens().DestroyAllScreens(true, true);
  Screens().OpenScreen(ScreenType::Hud);
}

void UIManager::EnterPostMatch() {
  Screens().DestroyAllScreens(false, true);
  Screens().EnableMouse(true);
  if (m_isUnattended) return void(Flow().LeaveMatch(ClientFlow::MatchEndReason::MenuPostmatchOpen));
  m_postMatchFlow.Begin();
}

void UIManager::EnterError() {
  const ErrorInfo& error = Flow().GetErrorInfo();
  const auto confirm = Bind<&ClientFlow::ResetErrorState>(&Flow());
  const bool isFinal = error.Severity() == ErrorSeverity::Shutdown;
  Screens().DestroyAllScreens(false, false);
  Screens().EnableMouse(true);
  // A Shutdown error gets no popup, only the timer. If the result doesn't count as failed, the
  // popup shows the generic error instead.
  if (!isFinal)
    Screens().ShowPopupZanterResultError(error.Error().IsFailed() ? error.Error() : ZanterResult::Code::Generic_Error,
                                         confirm);
  // With someone present, an ordinary error waits for the confirm button. Unattended, popup and
  // timer lead to the same reset, and ExitError stops the timer if the popup was quicker.
  if (isFinal || m_isUnattended) m_errorEnd = Main::Instance->GetWorld().After(ErrorSeconds, confirm);
}

/// Left open, the popup would keep the next error from showing its own text.
void UIManager::ExitError() {
  m_errorEnd.Stop();
  if (Screens().IsScreenOpen(ScreenType::ZanterResultError)) Screens().CloseScreen(ScreenType::ZanterResultError);
}

}  // namespace Zanter
