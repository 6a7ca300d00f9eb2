#pragma once
#include "engine/event/Event.h"
#include "engine/math/Random.h"
#include "engine/object/Node.h"
#include "engine/world/Inbox.h"
#include "engine/world/Routine.h"
#include "engine/world/Scene.h"
#include "engine/world/Time.h"

#include <optional>

namespace Engine {

class Clock;
class Value;
class ThreadPool;

/// Points in a frame at which modules can run code, see World::At. World::Frame describes their order.
enum class FramePhase { Scenes, Input, Messages, Physics, Animation, Effects, Drawing, End };

/// Where a new tree is placed: `{.m_parent = door, .m_pose = Pose{point}}`.
struct Placement {
  Ref<Node> m_parent;          // null: the root of the active scene
  std::optional<Pose> m_pose;  // in world space; nullopt: the tree keeps its own local pose
};

/// Scenes, their time and everything that runs in them. A process can have several worlds, such as a client's and a
/// server's. Use a world on the main thread only, except for its inbox.
class World {
public:
  /// `seed` initializes GetRandom: the same seed produces the same random numbers.
  explicit World(Clock& clock, uint64_t seed = 0);
  World(const World&) = delete;
  ~World();

  // Objects

  /// Adds a tree to the world. Its components wake before the call returns. A tree without a parent is added to the
  /// active scene and removed with it.
  Ref<Node> Adopt(std::unique_ptr<Node> tree, const Placement& placement = {});
  /// Builds a new copy of a node, usually of a template: `GetWorld().Instantiate(m_doorTemplate, {.m_pose = pose})`. If
  /// `original` is a component, returns the same component of the new tree. Only nodes that were loaded from a content
  /// file can be copied.
  template <class T> Ref<T> Instantiate(const Ref<T>& original, const Placement& placement = {}) {
    return dynamic_cast<T*>(InstantiateObject(original.Get(), placement).Get());
  }
  Ref<Node> Create(std::string name, const Placement& placement = {}) {
    return Adopt(std::make_unique<Node>(std::move(name)), placement);
  }

  /// Calls a function of a component on the node with that name, for requests from systems outside the game. The
  /// component's class must list the function with Schema::Calls. Returns false if node or function isn't found.
  bool Call(std::string_view node, std::string_view function, std::initializer_list<Value> arguments = {});

  /// Returns the first T in the world, also if it is inactive. Null if there is none.
  template <class T> Ref<T> Find() const {
    for (const auto& root : m_roots) {
      if (Ref<T> found = root->Find<T>(In::Children)) return found;
    }
    return {};
  }

  /// Raised just before a component's WhenDisabled, for modules that must first end something that belongs to the
  /// component.
  Event<Component&>& ComponentDisabling() { return m_componentDisabling; }

  /// The root nodes of all trees: first the one that survives scene changes, then those of the scenes.
  const std::vector<std::unique_ptr<Node>>& Roots() const { return m_roots; }

  // Scenes (engine/content/Scenes.h loads them from files)

  /// Adds a scene. Its components wake before the call returns. The first scene becomes the active one.
  Ref<Scene> AddScene(std::string name, std::unique_ptr<Node> root);
  /// Removes a scene and its objects. If it was the active scene, the previously active one becomes active again.
  void RemoveScene(Ref<Scene> scene);
  Ref<Scene> FindScene(std::string_view name) const;
  /// Returns null for a node that survives scene changes and so belongs to no scene.
  Ref<Scene> SceneOf(const Node& node) const;
  Ref<Scene> ActiveScene() const;
  void SetActiveScene(Ref<Scene> scene);
  Event<Ref<Scene>>& SceneAdded() { return m_sceneAdded; }
  Event<Ref<Scene>>& ActiveSceneChanged() { return m_activeSceneChanged; }

  // Frame

  /// Runs one frame, in this order:
  ///
  ///  1. `FramePhase::Scenes`: loaded scenes are added, unloaded ones are removed
  ///  2. `FramePhase::Input`
  ///  3. the inbox, then `FramePhase::Messages`, also while the game is paused
  ///  4. for each fixed step that is due: WhenStarted of new components, EachStep, `FramePhase::Physics`
  ///  5. WhenStarted of new components, EachFrame
  ///  6. routines that are due
  ///  7. `FramePhase::Animation`
  ///  8. EachLateFrame, then WhenStarted of the components that were created since step 5
  ///  9. `FramePhase::Effects`
  /// 10. `FramePhase::Drawing`
  /// 11. objects marked by Destroy are destroyed, routines that wait for the end of the frame resume, `FramePhase::End`
  void Frame();
  Event<>& At(FramePhase phase) { return m_phases[size_t(phase)]; }

  Time& GetTime() { return m_time; }
  Clock& GetClock() { return m_clock; }
  Inbox& GetInbox() { return *m_inbox; }
  /// Random numbers for everything that affects gameplay. Visual effects have their own generator, so that they never
  /// change the course of a game.
  Random& GetRandom() { return m_random; }

  /// Calls WhenQuitting on all components, then destroys everything in the reverse order of its creation. The
  /// destructor calls this, too.
  void Quit();

  // Routines

  /// Runs a routine that belongs to no component. Components use Component::Run.
  RoutineHandle Run(Routine routine) { return Run(std::move(routine), nullptr); }
  RoutineHandle After(double seconds, Callback<void()> call);
  RoutineHandle Every(double seconds, Callback<void()> call);
  size_t CountRoutines() const;

  // Modules

  /// Adds a module to the world, which Get finds by its type. It is released with the world, after all scenes.
  template <class T> T& Provide(std::shared_ptr<T> module) {
    T& provided = *module;
    m_modules.push_back({KeyOf<T>(), std::move(module), {}, false});
    return provided;
  }
  /// Adds a module whose owner keeps it alive longer than the world.
  template <class T> T& Provide(T& module) { return Provide(std::shared_ptr<T>(std::shared_ptr<void>(), &module)); }
  /// Adds a module that is available only as long as `owner` lives, which is the component that owns the module, or the
  /// module itself. Of several such modules, Get returns the newest.
  template <class T> T& Provide(T& module, const Ref<Object>& owner) {
    std::erase_if(m_modules, [](const Module& each) { return !each.IsAlive(); });
    m_modules.push_back({KeyOf<T>(), {std::shared_ptr<void>(), &module}, owner, true});
    return module;
  }
  /// Returns null if no such module was added, or if its owner has been destroyed.
  template <class T> T* Get() const { return static_cast<T*>(FindModule(KeyOf<T>())); }

private:
  friend class Component;
  friend class Node;
  friend struct Wait;
  friend struct Routine::Awaiter;
  friend struct Routine::Task;
  friend void Destroy(Node&);
  friend void Destroy(Component&);
  friend void DestroyNow(Node&);
  friend void DestroyNow(Component&);
  friend std::function<void()> ResumeLater(std::coroutine_handle<Routine::promise_type>);
  friend void RunOnWorker(std::coroutine_handle<Routine::promise_type>, std::function<void()>);

  /// A component that is called in a pass. Entries are sorted by order, lowest first. An entry whose m_joined differs
  /// from its component's is out of date: it is skipped, and removed between passes.
  struct Entry {
    Component* m_component;
    uint32_t m_joined;
    bool IsCurrent() const;
  };
  struct Pass {
    std::vector<Entry> m_entries, m_joining;
  };

  Ref<Object> InstantiateObject(Object* original, const Placement& placement);

  template <class T> static const void* KeyOf() {
    static const char key = 0;
    return &key;
  }
  void* FindModule(const void* key) const;

  /// A node or a component that will be destroyed at the end of the frame. The other one is null.
  struct Marked {
    Ref<Node> m_node;
    Ref<Component> m_component;
  };
  void Mark(Marked marked) { m_marked.push_back(marked); }
  void FreeLater(std::unique_ptr<Object> object) { m_justDestroyed.push_back(std::move(object)); }
  void DestroyMarked();

  void Join(Component&);
  void Leave(Component&);
  void RunStarts();
  template <auto Callback> void RunPass(Pass&);
  RoutineHandle Run(Routine routine, Component* on);
  void StopRoutinesOf(const Component&);
  void Resume(bool atFrameEnd);
  Node& AddRoot(std::unique_ptr<Node> root);

  Clock& m_clock;
  Random m_random;
  Time m_time;
  // Shared with other threads, which may finish their work after the world is gone.
  std::shared_ptr<Inbox> m_inbox = std::make_shared<Inbox>();
  Event<> m_phases[size_t(FramePhase::End) + 1];

  Event<Component&> m_componentDisabling;
  std::vector<std::unique_ptr<Node>> m_roots;  // the first one survives scene changes
  std::vector<std::unique_ptr<Scene>> m_scenes;
  std::vector<Ref<Scene>> m_activeScenes;  // the last one that still exists is active
  Event<Ref<Scene>> m_sceneAdded, m_activeSceneChanged;

  Pass m_steps, m_frames, m_lateFrames;
  std::vector<Entry> m_toStart, m_starting;
  uint32_t m_joins = 0;
  bool m_hasStaleEntries = false;  // some entries are out of date and have to be removed

  std::vector<Marked> m_marked;
  // Destroyed objects, whose memory is kept for one more frame.
  std::vector<std::unique_ptr<Object>> m_destroyed, m_justDestroyed;

  std::vector<std::shared_ptr<Routine::Task>> m_routines, m_newRoutines;
  std::unique_ptr<ThreadPool> m_workers;
  bool m_quitting = false;

  struct Module {
    const void* m_key;
    std::shared_ptr<void> m_module;
    Ref<Object> m_owner;
    bool m_hasOwner;

    bool IsAlive() const { return !m_hasOwner || m_owner; }
  };
  std::vector<Module> m_modules;
};

}  // namespace Engine
