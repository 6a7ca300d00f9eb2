#include "client/flow/manager/UIManager.h"

#include "client/flow/roots/LoadingCover.h"
#include "client/input/data/InputActionIds.h"
#include "client/startup/assets/AvailableScenesData.h"
#include "client/startup/boot/Boot.h"
#include "client/startup/boot/Main.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/world/World.h"

namespace Zanter {

void UIManager::Initialize() {
  Main& main = *Main::Instance;
  using namespace InputActionIds;
  Canvases::Of(main.GetWorld()).m_selection.m_actions = {MenuHorizontal, MenuVertical, MenuA, MenuB};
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

void UIManager::OnAppliedStateTransition(State, State currentState) {
  Main& main = *Main::Instance;
  m_errorEnd.Stop();
  if (currentState == State::StateError) {
    m_errorEnd = main.GetWorld().After(ErrorSeconds, Bind<&ClientFlow::ResetErrorState>(&main.ClientFlow()));
  }
  if (currentState == State::PostMatch) main.ClientFlow().LeaveMatch(ClientFlow::MatchEndReason::MenuPostmatchOpen);
}

}  // namespace Zanter
