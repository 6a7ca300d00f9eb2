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
class Workers;

/// Where modules join the frame. In between run the callbacks of components, in the order that World::Frame documents.
enum class FramePhase { Arrivals, Input, Messages, Moving, Animation, Effects, Drawing, End };

/// Where a new tree goes: `{.m_parent = door, .m_pose = Pose{point}}`.
struct Placement {
  Ref<Node> m_parent;          // none: the active scene
  std::optional<Pose> m_pose;  // in the world; none: the tree's own, within its parent
};

/// Scenes, their time, and whatever runs in them. Several worlds can live in one process, such as a client's and a
/// server's. Main thread only, but for the inbox.
class World {
public:
  /// The same seed gives the game the same chance.
  explicit World(Clock& clock, uint64_t seed = 0);
  World(const World&) = delete;
  ~World();

  // Objects ----------------------------------------------------------------------------------------------------------

  /// Gives a tree a place: its nodes wake before the call returns. What has no parent lands in the active scene and
  /// goes away with it.
  Ref<Node> Adopt(std::unique_ptr<Node> tree, const Placement& placement = {});
  /// Builds anew what a node came from, mostly a template: `GetWorld().Instantiate(m_doorTemplate, {.m_pose = pose})`.
  /// For a component, it gives that component of the new tree. Only what came from a file can be built anew.
  template <class T> Ref<T> Instantiate(const Ref<T>& original, const Placement& placement = {}) {
    return dynamic_cast<T*>(InstantiateObject(original.Get(), placement).Get());
  }
  Ref<Node> Create(std::string name, const Placement& placement = {}) {
    return Adopt(std::make_unique<Node>(std::move(name)), placement);
  }

  /// Calls a function that its class lists for files, on the first node of that name. False when there is none: a
  /// system outside the game addresses it so.
  bool Call(std::string_view node, std::string_view function, std::initializer_list<Value> arguments = {});

  /// The first T anywhere, inactive ones included.
  template <class T> Ref<T> Find() const {
    for (const auto& top : m_tops) {
      if (Ref<T> found = top->Find<T>(In::Children)) return found;
    }
    return {};
  }

  /// Raised just before a component's WhenDisabled, for who has to end something with it first.
  Event<Component&>& SwitchingOff() { return m_switchingOff; }

  /// Where all trees begin: first what no scene change ends, then the scenes' roots.
  const std::vector<std::unique_ptr<Node>>& Tops() const { return m_tops; }

  // Scenes (engine/content/Scenes.h loads them from files) -----------------------------------------------------------

  /// The tree wakes before the call returns. The first scene becomes the active one.
  Ref<Scene> AddScene(std::string name, std::unique_ptr<Node> root);
  /// When the active scene goes, the one that was active before it is active again.
  void RemoveScene(Ref<Scene> scene);
  Ref<Scene> FindScene(std::string_view name) const;
  /// None for what no scene change ends.
  Ref<Scene> SceneOf(const Node& node) const;
  Ref<Scene> ActiveScene() const;
  void SetActiveScene(Ref<Scene> scene);
  Event<Ref<Scene>>& SceneAdded() { return m_sceneAdded; }
  Event<Ref<Scene>>& ActiveSceneChanged() { return m_activeSceneChanged; }

  // Frame ------------------------------------------------------------------------------------------------------------

  /// One frame, in this order:
  ///
  ///  1. `Moment::Arrivals`: loaded scenes wake, unloaded ones go
  ///  2. `Moment::Input`
  ///  3. the inbox, then `Moment::Messages`: also while time stands still
  ///  4. for each fixed step that is due: starts, EachStep, `Moment::Moving`
  ///  5. starts, EachFrame
  ///  6. routines that are due
  ///  7. `Moment::Animation`
  ///  8. EachLateFrame
  ///  9. `Moment::Effects`
  /// 10. `Moment::Drawing`
  /// 11. destroying, then routines that wait for the end of the frame, then `Moment::End`
  void Frame();
  Event<>& At(FramePhase phase) { return m_phases[size_t(phase)]; }

  Time& GetTime() { return m_time; }
  Clock& GetClock() { return m_clock; }
  Inbox& GetInbox() { return *m_inbox; }
  /// For what decides the game. Looks have a generator of their own, so that they never change it.
  Random& GetRandom() { return m_random; }

  /// Ends everything in the reverse order of its making, after WhenQuitting has gone to all. The destructor does the
  /// same.
  void Quit();

  // Routines ---------------------------------------------------------------------------------------------------------

  /// For plain objects; components have a Run of their own.
  Running Run(Routine routine) { return Run(std::move(routine), nullptr); }
  Running After(double seconds, Engine::Call<void()> call);
  Running Every(double seconds, Engine::Call<void()> call);
  size_t CountRoutines() const;

  // Modules ----------------------------------------------------------------------------------------------------------

  /// Hangs a module on the world, under its type. It goes when the world goes, after all scenes.
  template <class T> T& Provide(std::shared_ptr<T> module) {
    T& provided = *module;
    m_modules.push_back({KeyOf<T>(), std::move(module), {}, false});
    return provided;
  }
  /// A module that its owner keeps until the world has gone.
  template <class T> T& Provide(T& module) { return Provide(std::shared_ptr<T>(std::shared_ptr<void>(), &module)); }
  /// A module that ends with an object of this world, such as the component that owns it, or that it is.
  template <class T> T& Provide(T& module, const Ref<Object>& owner) {
    std::erase_if(m_modules, [](const Module& each) { return !each.IsAlive(); });
    m_modules.push_back({KeyOf<T>(), {std::shared_ptr<void>(), &module}, owner, true});
    return module;
  }
  /// Null when nobody has provided one, or its owner is destroyed.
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

  /// Who is called in a pass, lowest order first. Entries whose number isn't their component's any more are skipped,
  /// and taken out between passes.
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

  /// What goes at the end of the frame: one of the two.
  struct Marked {
    Ref<Node> m_node;
    Ref<Component> m_component;
  };
  void Mark(Marked marked) { m_marked.push_back(marked); }
  void Bury(std::unique_ptr<Object> object) { m_freshGraves.push_back(std::move(object)); }
  void DestroyMarked();

  void Join(Component&);
  void Leave(Component&);
  void RunStarts();
  template <auto Callback> void RunPass(Pass&);
  void Tidy();
  Running Run(Routine routine, Component* on);
  void StopRoutinesOf(const Component&);
  void Resume(bool atFrameEnd);
  Node& AddTop(std::unique_ptr<Node> top);

  Clock& m_clock;
  Random m_random;
  Time m_time;
  std::shared_ptr<Inbox> m_inbox = std::make_shared<Inbox>();  // late answers find out that it is gone
  Event<> m_phases[size_t(FramePhase::End) + 1];

  Event<Component&> m_switchingOff;
  std::vector<std::unique_ptr<Node>> m_tops;  // the first one holds what no scene change ends
  std::vector<std::unique_ptr<Scene>> m_scenes;
  std::vector<Ref<Scene>> m_activeScenes;  // the last living one is active
  Event<Ref<Scene>> m_sceneAdded, m_activeSceneChanged;

  Pass m_steps, m_frames, m_lateFrames;
  std::vector<Entry> m_toStart, m_starting;
  uint32_t m_joins = 0;
  bool m_left = false;  // some entries are out of date

  std::vector<Marked> m_marked;
  std::vector<std::unique_ptr<Object>> m_graves, m_freshGraves;  // memory stays for one more frame

  std::vector<std::shared_ptr<Routine::Task>> m_routines, m_newRoutines;
  std::unique_ptr<Workers> m_workers;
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
