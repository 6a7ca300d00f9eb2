/*
 * Opens the menu scene at the start and lets the loading cover go once that scene has been loaded.
 * Initialize only files the request; the rest happens in OnMenuSceneLoaded, which the loader calls
 * back later.
 */
#include "client/flow/UIManager.h"

#include "client/flow/LoadingCover.h"
#include "client/startup/boot/AvailableScenesData.h"
#include "client/startup/boot/Boot.h"
#include "client/startup/boot/Main.h"
#include "engine/world/World.h"

namespace Zanter {

void UIManager::Initialize() {
  Main& main = *Main::Instance;
  const Ref<AvailableScenesData> scenes = AvailableScenesData::GetOrLoadAsset(*main.GetWorld().Get<Content>());
  // The name of the menu scene comes from this asset, so without it nothing is requested.
  if (!scenes) return;
  main.Loader()->AddAdditiveSceneOperationRequest(Loader::RequestType::Loading, scenes->MenuSceneName(), true,
                                                  Bind<&UIManager::OnMenuSceneLoaded>(this));
}

void UIManager::OnMenuSceneLoaded(const std::string&, Loader::RequestType, bool) {
  // The load ends some time later, so Boot and its cover are looked up afresh.
  if (!Boot::Instance || !Boot::Instance->LoadingCover()) return;
  Boot::Instance->LoadingCover()->AddCompletionCallback(Bind<&Boot::HideLoadingCoverScreen>(Boot::Instance.Get()));
}

}  // namespace Zanter
