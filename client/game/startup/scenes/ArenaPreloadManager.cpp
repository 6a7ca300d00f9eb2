#include "client/game/startup/scenes/ArenaPreloadManager.h"

#include "base/logging/Logs.h"
#include "engine/world/World.h"
#include "shared/match/arena/Arena.h"

namespace Zanter {

ArenaPreloadManager::ArenaPreloadManager(Ref<Loader> loader) : m_loader(loader), m_world(loader->GetWorld()) {
  m_world.SceneAdded().Add(Bind<&ArenaPreloadManager::OnSceneAdded>(this));
}

ArenaPreloadManager::~ArenaPreloadManager() { m_world.SceneAdded().RemoveAllOf(this); }

void ArenaPreloadManager::StartPreload(const std::string& arenaSceneName) {
  m_PreloadArenaName = arenaSceneName;
  m_loader->AddAdditiveSceneOperationRequest(Loader::RequestType::Loading, arenaSceneName, false,
                                             Bind<&ArenaPreloadManager::OnPreloaded>(this));
}

bool ArenaPreloadManager::IsLoaded() const {
  // The success flag of the load can't be used, because it is also false if only a sub-scene is missing.
  Ref<Scene> scene;
  return m_loader->GetAdditiveSceneByName(m_PreloadArenaName, scene);
}

void ArenaPreloadManager::OnPreloaded(const std::string& sceneName, Loader::RequestType, bool) {
  if (sceneName != m_PreloadArenaName) return;  // a different arena has been requested in the meantime
  IsLoaded() ? FinalizeIfReady() : Reset();
}

/// Called when the arena has woken up. Without KeepClosed, it would open in the next frame.
void ArenaPreloadManager::OnSceneAdded(Ref<Scene> scene) {
  const Ref<Arena> arena = scene->Name() == m_PreloadArenaName ? scene->Find<Arena>() : nullptr;
  if (!arena) return;
  arena->KeepClosed();
  m_PreloadedArena = arena;
}

void ArenaPreloadManager::TransitionFromPreloadToRealLoad(const std::string& arenaSceneName,
                                                          const Loader::CompletionCallback& callback) {
  if (arenaSceneName != m_PreloadArenaName) {
    Logs::LogError(Logs::Cat::SYSTEM, "Preloaded arena {0}, but the real load is for arena {1}", m_PreloadArenaName,
                   arenaSceneName);
    m_loader->AddAdditiveSceneOperationRequest(Loader::RequestType::Unloading, m_PreloadArenaName, false,
                                               Bind<&ArenaPreloadManager::OnUnloaded>(this));
    m_loader->AddAdditiveSceneOperationRequest(Loader::RequestType::Loading, arenaSceneName, true, callback);
    return;
  }
  m_completionCallback = callback;
  m_CanFinalizeLoad = true;
  FinalizeIfReady();
}

void ArenaPreloadManager::OnUnloaded(const std::string& sceneName, Loader::RequestType, bool) { Forget(sceneName); }

void ArenaPreloadManager::FinalizeIfReady() {
  // The arena starts slightly earlier than the loader registers its scene as loaded.
  if (!m_PreloadedArena || !IsLoaded()) return;
  // Until the real load, the arena is inactive. Otherwise its walls would be visible in the menus, and its cameras
  // would replace theirs.
  m_PreloadedArena->GetNode().SetActive(m_CanFinalizeLoad);
  if (m_CanFinalizeLoad) FinalizeArenaLoad();
}

void ArenaPreloadManager::FinalizeArenaLoad() {
  const std::string name = m_PreloadArenaName;
  const Ref<Arena> arena = m_PreloadedArena;
  const Loader::CompletionCallback callback = m_completionCallback;
  Reset();
  arena->Open();
  m_world.SetActiveScene(m_world.FindScene(name));
  callback(name, Loader::RequestType::Loading, true);
}

void ArenaPreloadManager::Reset() {
  m_PreloadArenaName.clear();
  m_PreloadedArena = {};
  m_CanFinalizeLoad = false;
  m_completionCallback = {};
}

}  // namespace Zanter
