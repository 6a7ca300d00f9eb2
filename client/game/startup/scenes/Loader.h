#pragma once
#include "base/core/ZanterBehaviour.h"
#include "base/pools/ObjectPool.h"
#include "engine/event/Event.h"
#include "engine/world/Scene.h"

#include <deque>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Engine {
class SceneOperation;
}

namespace Zanter {

class Arena;
class AvailableScenesData;
class EndMatch;
class Hud;
class Menu;

/// Loads and unloads scenes in addition to the main scene, one request at a time. An arena is loaded together with its
/// sub-scenes. This component is on Main's node.
class Loader : public ZanterBehaviour {
public:
  enum class RequestType : int32_t { Loading, Unloading };
  using CompletionCallback = Callback<void(const std::string& sceneName, RequestType type, bool success)>;

  /// Raised with true when it starts to work, and with false when no requests are left.
  Event<bool> SceneOperationStateChange;

  void Initialize() {}
  /// Starts to unload all scenes, without waiting until they are gone.
  void Teardown();

  /// Adds a request to load or unload a scene. It starts with the next update pass at the earliest.
  void AddAdditiveSceneOperationRequest(RequestType type, const std::string& sceneName, bool setAsActive,
                                        const CompletionCallback& callback = {});
  /// Removes the callbacks of all requests whose callback belongs to the same object as this one. The requests are
  /// still carried out.
  void ClearActiveCompletionCallbacks(const CompletionCallback& callback);

  bool IsLoading() const { return IsProcessing(RequestType::Loading); }
  bool IsUnloading() const { return IsProcessing(RequestType::Unloading); }
  bool IsProcessingScene(RequestType type, std::string_view sceneName) const;
  bool IsProcessingRequest() const;
  bool GetAdditiveSceneByName(const std::string& sceneName, Ref<Scene>& scene) const;

  // The roots of the loaded scenes, or null if there is none. The loader doesn't know their classes: these are
  // templates so that only the caller must include them.
  template <class T = Zanter::Menu> Ref<T> Menu() const { return Root<T>(m_menu); }
  template <class T = Zanter::Arena> Ref<T> Arena() const { return Root<T>(m_arena); }
  template <class T = Zanter::Hud> Ref<T> Hud() const { return Root<T>(m_hud); }
  template <class T = Zanter::EndMatch> Ref<T> EndMatch() const { return Root<T>(m_endMatch); }

  static void Describe(Schema<Loader>&) {}

private:
  using Work = std::shared_ptr<SceneOperation>;

  struct AdditiveSceneOperationRequest {
    RequestType type = RequestType::Loading;
    std::string additiveSceneName;
    bool setAsActive = false;
    std::vector<std::string> subSceneNames;
    CompletionCallback onCompleteCallback;

    void Reset();
  };
  using Request = std::unique_ptr<AdditiveSceneOperationRequest>;

  /// The current request. It is empty if the engine refused to start it.
  struct AdditiveSceneOperation {
    Request request;
    Work sceneLoad;
    std::vector<Work> subSceneLoads;
  };

  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;

  bool IsProcessing(RequestType type) const;
  void StartNextRequest();
  void WatchCurrentRequest();
  Work StartAdditiveSceneOperation(const std::string& sceneName, RequestType type);
  Work LoadSceneInternal(const std::string& sceneName);
  Work UnloadSceneInternal(const std::string& sceneName);
  void OnAdditiveSceneOperationCompleted();
  bool CacheLoadedScenes();
  void ForgetSceneRoots();
  void Finish(bool success);

  /// A root is searched for only once after each change of the loaded scenes.
  template <class T> using CachedRoot = std::optional<Ref<T>>;
  template <class T> Ref<T> Root(CachedRoot<T>& root) const {
    if (!root) root = FindInScenes<T>();
    return *root;
  }
  template <class T> Ref<T> FindInScenes() const {
    for (const auto& [name, scene] : m_loadedScenes) {
      if (const Ref<T> found = scene ? scene->template Find<T>() : nullptr) return found;
    }
    return {};
  }

  static constexpr int s_sceneStorageCapacity = 10;
  mutable CachedRoot<Zanter::Menu> m_menu;
  mutable CachedRoot<Zanter::Arena> m_arena;
  mutable CachedRoot<Zanter::Hud> m_hud;
  mutable CachedRoot<Zanter::EndMatch> m_endMatch;
  ObjectPool<AdditiveSceneOperationRequest> m_additiveSceneOperationRequestsPool{"LoaderRequestPool",
                                                                                 s_sceneStorageCapacity};
  std::deque<Request> m_pendingAdditiveSceneOperationRequests;
  std::map<std::string, Ref<Scene>> m_loadedScenes;
  AdditiveSceneOperation m_currentSceneOperation;
  bool m_LastIsProcessingRequest = false;
};

}  // namespace Zanter
