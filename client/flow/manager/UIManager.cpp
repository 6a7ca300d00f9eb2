#include "client/flow/manager/UIManager.h"

#include "client/binding/core/DependencyInjector.h"
#include "client/flow/roots/LoadingCover.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/hud/models/GameModeDataManager.h"
#include "client/hud/models/HudDataManager.h"
#include "client/startup/assets/AvailableScenesData.h"
#include "client/startup/boot/Boot.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/boot/Main.h"
#include "engine/world/World.h"

namespace Zanter {

void UIManager::Initialize() {
  Main& main = *Main::Instance;
  Loomark::DependencyInjector::instance().InitiateObject<HudDataManager>();
  Loomark::DependencyInjector::instance().InitiateObject<GameModeDataManager>();
  main.ClientFlow().AppliedStateTransition.Add(Bind<&UIManager::OnAppliedStateTransition>(this));
  const Ref<AvailableScenesData> scenes = AvailableScenesData::GetOrLoadAsset(*main.GetWorld().Get<Content>());
  if (!scenes) return;
  main.Loader()->AddAdditiveSceneOperationRequest(Loader::RequestType::Loading, scenes->MenuSceneName(), true,
                                                  Bind<&UIManager::OnMenuSceneLoaded>(this));
}

void UIManager::Shutdown() {
  m_errorEnd.Stop();
  Main::Instance->ClientFlow().AppliedStateTransition.RemoveAllOf(this);
}

void UIManager::OnMenuSceneLoaded(const std::string&, Loader::RequestType, bool) {
  if (!Boot::Instance || !Boot::Instance->LoadingCover()) return;
  Boot::Instance->LoadingCover()->AddCompletionCallback(Bind<&Boot::HideLoadingCoverScreen>(Boot::Instance.Get()));
}

void UIManager::Update() {
  ClientFlow& flow = Main::Instance->ClientFlow();
  if (flow.IsLoggedOut()) flow.RequestLogin(flow.Email(), flow.Password());
}

void UIManager::OnAppliedStateTransition(State previousState, State currentState) {
  Main& main = *Main::Instance;
  m_errorEnd.Stop();
  ScreenManager& screens = *main.ScreenManager();
  // Left open, it would keep the next error from showing its own text.
  if (previousState == State::StateError && screens.IsScreenOpen(ScreenType::ZanterResultError)) {
    screens.CloseScreen(ScreenType::ZanterResultError);
  }
  const bool isInMatch = currentState == State::Match || currentState == State::EndingMatch;
  if (!isInMatch && (previousState == State::Match || previousState == State::EndingMatch))
    screens.DestroyAllScreens(false, false);
  if (currentState == State::Match) {
    screens.OpenScreen(ScreenType::Hud);
    if (main.DataManager().m_gameOptionsConfig.AudioConfig().m_Subtitles == 1)
      screens.OpenScreen(ScreenType::Subtitles);
  }
  if (currentState == State::PostMatch) screens.OpenScreen(ScreenType::PostMatchScoreboard);
  if (currentState == State::StateError) {
    const ErrorInfo& error = main.ClientFlow().GetErrorInfo();
    if (error.Severity() != ErrorSeverity::Shutdown) {
      screens.ShowPopupZanterResultError(error.Error(), Bind<&ClientFlow::ResetErrorState>(&main.ClientFlow()));
    }
    m_errorEnd = main.GetWorld().After(ErrorSeconds, Bind<&ClientFlow::ResetErrorState>(&main.ClientFlow()));
  }
  if (currentState == State::PostMatch) main.ClientFlow().LeaveMatch(ClientFlow::MatchEndReason::MenuPostmatchOpen);
}

}  // namespace Zanter
