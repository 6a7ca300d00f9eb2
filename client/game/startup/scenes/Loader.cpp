#include "client/game/startup/scenes/Loader.h"

#include "base/logging/Logs.h"
#include "engine/content/Scenes.h"
#include "engine/type/Enum.h"
#include "engine/world/World.h"
#include "shared/assets/AvailableScenesData.h"

namespace Zanter {
namespace {

/// Progress of a scene that has been read and waits until it may wake up.
constexpr float ReadyToWake = 0.9f;

}  // namespace

void Loader::AdditiveSceneOperationRequest::Reset() {
  type = RequestType::Loading;
  additiveSceneName.clear();
  setAsActive = false;
  subSceneNames.clear();
  onCompleteCallback = {};
}

void Loader::AddAdditiveSceneOperationRequest(RequestType type, const std::string& sceneName, bool setAsActive,
                                              const CompletionCallback& callback) {
  Request request = m_additiveSceneOperationRequestsPool.GetFromPool();
  request->Reset();
  request->type = type;
  request->additiveSceneName = sceneName;
  request->setAsActive = setAsActive;
  request->onCompleteCallback = callback;

  const Ref<AvailableScenesData> scenes = AvailableScenesData::GetOrLoadAsset(*GetWorld().Get<Content>());
  const ArenaSceneData* arena = scenes ? scenes->FindArena(sceneName) : nullptr;
  if (arena) {
    for (const auto& subScene : arena->m_subSceneData) request->subSceneNames.emplace_back(subScene.Name());
  } else if (scenes && !scenes->IsMenuScene(sceneName)) {
    Logs::LogError(Logs::Cat::SYSTEM,
                   "Could not find the scene data for [{0}], if it is a new scene it might not be setup properly - "
                   "will not be able to load its subscenes",
                   sceneName);
  }
  m_pendingAdditiveSceneOperationRequests.push_back(std::move(request));
}

void Loader::ClearActiveCompletionCallbacks(const CompletionCallback& callback) {
  const auto clear = [&](AdditiveSceneOperationRequest& request) {
    if (request.onCompleteCallback.Target() == callback.Target()) request.onCompleteCallback = {};
  };
  for (Request& request : m_pendingAdditiveSceneOperationRequests) clear(*request);
  if (m_currentSceneOperation.sceneLoad) clear(*m_currentSceneOperation.request);
}

bool Loader::IsProcessing(RequestType type) const {
  return m_currentSceneOperation.sceneLoad && m_currentSceneOperation.request->type == type;
}

bool Loader::IsProcessingScene(RequestType type, std::string_view sceneName) const {
  return IsProcessing(type) && m_currentSceneOperation.request->additiveSceneName == sceneName;
}

bool Loader::IsProcessingRequest() const {
  return m_currentSceneOperation.sceneLoad || !m_pendingAdditiveSceneOperationRequests.empty();
}

bool Loader::GetAdditiveSceneByName(const std::string& sceneName, Ref<Scene>& scene) const {
  const auto found = m_loadedScenes.find(sceneName);
  if (found != m_loadedScenes.end()) scene = found->second;
  return found != m_loadedScenes.end();
}

void Loader::OnUpdate(float) {
  if (m_currentSceneOperation.request) {
    WatchCurrentRequest();
  } else if (!m_pendingAdditiveSceneOperationRequests.empty()) {
    StartNextRequest();
  }
  if (const bool isProcessing = IsProcessingRequest(); isProcessing != m_LastIsProcessingRequest) {
    m_LastIsProcessingRequest = isProcessing;
    SceneOperationStateChange.Raise(isProcessing);
  }
}

void Loader::StartNextRequest() {
  AdditiveSceneOperation& operation = m_currentSceneOperation;
  operation.request = std::move(m_pendingAdditiveSceneOperationRequests.front());
  m_pendingAdditiveSceneOperationRequests.pop_front();
  const RequestType type = operation.request->type;
  operation.sceneLoad = StartAdditiveSceneOperation(operation.request->additiveSceneName, type);
  for (const std::string& subScene : operation.request->subSceneNames) {
    operation.subSceneLoads.push_back(StartAdditiveSceneOperation(subScene, type));
  }
}

void Loader::WatchCurrentRequest() {
  bool isRunning = false;
  const auto watch = [&](const Work& work) {
    if (!work || work->IsDone()) return;
    isRunning = true;
    if (work->Progress() >= ReadyToWake) work->SetMayWake(true);
  };
  for (const Work& work : m_currentSceneOperation.subSceneLoads) watch(work);
  watch(m_currentSceneOperation.sceneLoad);
  if (!isRunning) OnAdditiveSceneOperationCompleted();
}

Loader::Work Loader::StartAdditiveSceneOperation(const std::string& sceneName, RequestType type) {
  if (type == RequestType::Unloading) return UnloadSceneInternal(sceneName);
  Work work = LoadSceneInternal(sceneName);
  if (work) work->SetMayWake(false);
  return work;
}

Loader::Work Loader::LoadSceneInternal(const std::string& sceneName) {
  Scenes& scenes = *GetWorld().Get<Scenes>();
  if (scenes.Find(sceneName)) {
    Logs::LogInfo(Logs::Cat::GS, "Scene {0} is already loaded.", sceneName);
    return {};
  }
  Logs::LogInfo(Logs::Cat::SYSTEM, "Loading scene {0}", sceneName);
  Work work = scenes.Load(sceneName);
  if (!work) {
    Logs::LogError(Logs::Cat::SYSTEM,
                   "Trying to load scene {0} but it can't be found. Maybe the available scenes data might needs to be "
                   "updated.",
                   sceneName);
  }
  return work;
}

Loader::Work Loader::UnloadSceneInternal(const std::string& sceneName) {
  Work work = GetWorld().Get<Scenes>()->Unload(sceneName);
  if (!work) Logs::LogInfo(Logs::Cat::GS, "scene {0} was never loaded at first.", sceneName);
  return work;
}

void Loader::OnAdditiveSceneOperationCompleted() {
  const AdditiveSceneOperationRequest& request = *m_currentSceneOperation.request;
  bool success = true;
  if (request.type == RequestType::Loading) {
    success = CacheLoadedScenes();
  } else {
    m_loadedScenes.erase(request.additiveSceneName);
    for (const std::string& subScene : request.subSceneNames) m_loadedScenes.erase(subScene);
  }
  ForgetSceneRoots();
  try {
    const CompletionCallback callback = request.onCompleteCallback;  // a copy, because the callback may clear itself
    callback(request.additiveSceneName, request.type, success);
  } catch (...) {
    Finish(success);  // otherwise the same request would complete again in every frame
    throw;
  }
  Finish(success);
}

bool Loader::CacheLoadedScenes() {
  const AdditiveSceneOperation& operation = m_currentSceneOperation;
  const AdditiveSceneOperationRequest& request = *operation.request;
  const auto cache = [this](const Work& work, const std::string& name) {
    const Ref<Scene> scene = work ? GetWorld().FindScene(name) : nullptr;  // null if the scene is damaged
    if (scene) m_loadedScenes[name] = scene;
    return bool(scene);
  };
  bool success = cache(operation.sceneLoad, request.additiveSceneName);
  if (success && request.setAsActive) GetWorld().SetActiveScene(m_loadedScenes[request.additiveSceneName]);
  for (size_t i = 0; i < request.subSceneNames.size(); ++i) {
    success &= cache(operation.subSceneLoads[i], request.subSceneNames[i]);
  }
  return success;
}

void Loader::ForgetSceneRoots() {
  m_menu.reset();
  m_arena.reset();
  m_hud.reset();
  m_endMatch.reset();
}

void Loader::Finish(bool success) {
  Request request = std::move(m_currentSceneOperation.request);
  Logs::LogInfo(Logs::Cat::SYSTEM, "{0} scene operation ({1}) completed - success = {2}", request->type,
                request->additiveSceneName, success);
  m_additiveSceneOperationRequestsPool.ReturnToPool(std::move(request));
  m_currentSceneOperation.sceneLoad = nullptr;
  m_currentSceneOperation.subSceneLoads.clear();
}

void Loader::Teardown() {
  for (const auto& [name, scene] : m_loadedScenes) {
    if (scene) GetWorld().Get<Scenes>()->Unload(name);
  }
}

}  // namespace Zanter
