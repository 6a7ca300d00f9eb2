#pragma once
#include "client/game/startup/scenes/Loader.h"

namespace Zanter {

/// Begins to load an arena before the server has chosen one, and turns that into the real load when it is asked for the
/// same arena. The arena counts as initialized only then.
class ArenaPreloadManager {
public:
  explicit ArenaPreloadManager(Ref<Loader> loader);
  ArenaPreloadManager(const ArenaPreloadManager&) = delete;
  ~ArenaPreloadManager();

  void StartPreload(const std::string& arenaSceneName);
  bool IsPreloading() const { return !m_PreloadArenaName.empty(); }
  /// The real load. For another arena than the preloaded one, that one goes first.
  void TransitionFromPreloadToRealLoad(const std::string& arenaSceneName, const Loader::CompletionCallback& callback);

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
  bool m_CanFinalizeLoad = false;  // the real load waits for the arena
  Loader::CompletionCallback m_completionCallback;
};

}  // namespace Zanter
