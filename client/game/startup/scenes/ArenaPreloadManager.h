#pragma once
#include "client/game/startup/scenes/Loader.h"

namespace Zanter {

/// Starts to load an arena before the server has chosen one. If the server chooses the same arena, the preload becomes
/// the real load. Only then is the arena initialized.
class ArenaPreloadManager {
public:
  explicit ArenaPreloadManager(Ref<Loader> loader);
  ArenaPreloadManager(const ArenaPreloadManager&) = delete;
  ~ArenaPreloadManager();

  void StartPreload(const std::string& arenaSceneName);
  bool IsPreloading() const { return !m_PreloadArenaName.empty(); }
  /// Starts the real load. If another arena was preloaded, that one is unloaded first.
  void TransitionFromPreloadToRealLoad(const std::string& arenaSceneName, const Loader::CompletionCallback& callback);
  /// Must be called when other code unloads an arena, because it may be the preloaded one.
  void Forget(std::string_view arenaSceneName) {
    if (arenaSceneName == m_PreloadArenaName) Reset();
  }

private:
  bool IsLoaded() const;
  void FinalizeIfReady();
  void FinalizeArenaLoad();
  void OnSceneAdded(Ref<Scene> scene);
  void OnPreloaded(const std::string& sceneName, Loader::RequestType type, bool success);
  void OnUnloaded(const std::string& sceneName, Loader::RequestType type, bool success);
  void Reset();

  Ref<Loader> m_loader;
  World& m_world;
  std::string m_PreloadArenaName;
  Ref<Arena> m_PreloadedArena;
  bool m_CanFinalizeLoad = false;  // the real load was requested and waits for the arena
  Loader::CompletionCallback m_completionCallback;
};

}  // namespace Zanter
