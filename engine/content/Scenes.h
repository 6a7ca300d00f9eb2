#pragma once
#include "engine/content/Content.h"
#include "engine/world/Scene.h"

#include "engine/world/Routine.h"

namespace Engine {

/// A scene on its way in or out.
class SceneWork {
public:
  SceneWork(std::string_view name, bool isLoading) : m_name(name), m_isLoading(isLoading) {}

  const std::string& Name() const { return m_name; }
  /// Up to 0.9 while the scene is read. There it waits until it may wake, and holds up no other.
  float Progress() const { return m_progress; }
  bool MayWake() const { return m_mayWake; }
  void SetMayWake(bool mayWake) { m_mayWake = mayWake; }
  bool IsDone() const { return m_progress == 1; }

private:
  friend class Scenes;
  const std::string m_name;
  const bool m_isLoading;
  bool m_mayWake = true;
  float m_progress = 0;
  std::unique_ptr<Node> m_tree;  // read, but not awake yet
};

/// Waits until the work is done, and the scene's objects have started.
Routine::Awaiter operator co_await(const std::shared_ptr<SceneWork>& work);

/// Loads a world's scenes, each a tree of nodes from `Scenes/`, and takes them away again. This happens between frames,
/// in the order in which it was asked for. The world tells of scenes that were added, and which one is active.
class Scenes {
public:
  Scenes(World& world, Content& content);
  ~Scenes();

  /// All scenes there are, in an order that doesn't change.
  const std::vector<std::string>& All() const { return m_all; }
  /// None when there is no such scene, or when it is loaded already or on its way.
  std::shared_ptr<SceneWork> Load(std::string_view name);
  /// None when it isn't loaded. From now on it counts as such, and loading it again waits until it is gone.
  std::shared_ptr<SceneWork> Unload(std::string_view name);
  /// None unless the scene is loaded.
  Ref<Scene> Find(std::string_view name) const;

private:
  void Arrive();
  void Advance(SceneWork& work);
  bool IsUnderWay(std::string_view name, bool isLoading) const;

  World& m_world;
  Content& m_content;
  std::vector<std::string> m_all;
  std::vector<std::shared_ptr<SceneWork>> m_works;
};

}  // namespace Engine
