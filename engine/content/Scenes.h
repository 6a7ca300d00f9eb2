#pragma once
#include "engine/content/Content.h"
#include "engine/world/Routine.h"
#include "engine/world/Scene.h"

namespace Engine {

/// The progress of loading or unloading a scene.
class SceneOperation {
public:
  SceneOperation(std::string_view name, bool isLoading) : m_name(name), m_isLoading(isLoading) {}

  const std::string& Name() const { return m_name; }
  /// 0 before the scene is read, 0.9 after that, and 1 when the work is done, even if the file was damaged.
  float Progress() const { return m_progress; }
  /// While this is false, a scene that was read isn't added to the world yet. Other scenes don't wait for it.
  void SetMayWake(bool mayWake) { m_mayWake = mayWake; }
  bool IsDone() const { return m_progress == 1; }

private:
  friend class Scenes;
  const std::string m_name;
  const bool m_isLoading;
  bool m_mayWake = true;
  float m_progress = 0;
  std::unique_ptr<Node> m_tree;  // loaded, but not added to the world yet
};

/// Waits until the scene has been loaded and its components have started, or until it has been unloaded.
Routine::Awaiter operator co_await(const std::shared_ptr<SceneOperation>& operation);

/// Loads and unloads the scenes of a world. Each is a file below `Scenes/`. The work is done at the beginning of the
/// next frame, in the order of the requests. World::SceneAdded and World::ActiveSceneChanged report the results.
class Scenes {
public:
  Scenes(World& world, Content& content);
  ~Scenes();

  /// All scenes in the content, always in the same order.
  const std::vector<std::string>& All() const { return m_all; }
  /// Returns null if there is no such scene, or if it is already loaded or loading.
  std::shared_ptr<SceneOperation> Load(std::string_view name);
  /// Returns null if the scene isn't loaded. From now on it counts as unloaded. Loading it again waits until it has
  /// been removed.
  std::shared_ptr<SceneOperation> Unload(std::string_view name);
  /// Returns null if the scene isn't loaded.
  Ref<Scene> Find(std::string_view name) const;

private:
  void Update();
  void Advance(SceneOperation& operation);
  bool IsInProgress(std::string_view name, bool isLoading) const;

  World& m_world;
  Content& m_content;
  std::vector<std::string> m_all;
  std::vector<std::shared_ptr<SceneOperation>> m_operations;
};

}  // namespace Engine
