#pragma once
#include "engine/event/Callback.h"
#include "engine/object/Object.h"

namespace Engine {

class Node;
class Routine;
class RoutineHandle;
class World;

/// Which callbacks a component type overrides (the world calls only those), and its order within a pass (lowest first).
struct ComponentKind {
  enum Callback : uint8_t { Starts = 1, Steps = 2, Frames = 4, LateFrames = 8, Moves = 16 };
  uint8_t m_callbacks = 0;
  int m_order = 0;

  template <class T> static constexpr ComponentKind Of();
};

/// Data or behaviour of a node. Derive from it, override the callbacks you need, and add it with `Node::Add` or in a
/// content file.
///
/// Each of these callbacks runs once: `WhenWoken` when the component is added to an active node, or else when the node
/// first becomes active; `WhenStarted` before the first step or frame in which the component is active, and before it
/// is drawn; `WhenDestroyed` at the end. In between it can be enabled and disabled any number of times. An exception in
/// a callback is logged and affects no other component; if `WhenWoken` throws, the component stays disabled. The
/// constructor can't use the node or the world yet: do that in `WhenWoken`.
///
/// In a pass, the world calls the same callback of all active components, such as `EachFrame`. A type can set its order
/// within a pass: `static constexpr int Order = 100;`. Components of the same order are called in the order in which
/// they were enabled.
class Component : public Object {
public:
  Node& GetNode() const { return *m_node; }
  World& GetWorld() const;

  /// The component's own switch. IsActive is true only if its node and all nodes above are active as well.
  bool IsEnabled() const { return m_enabled; }
  bool IsActive() const;
  /// Calls WhenEnabled or WhenDisabled before it returns. A component that is disabled during a pass isn't called any
  /// more in that pass; one that is enabled is called from the next pass on.
  void SetEnabled(bool enabled);

  /// Runs a routine up to its first wait. The routine ends when this component is disabled or destroyed. A disabled
  /// component doesn't run it at all.
  RoutineHandle Run(Routine routine);
  RoutineHandle After(double seconds, Callback<void()> call);
  RoutineHandle Every(double seconds, Callback<void()> call);

protected:
  virtual void WhenWoken() {}
  virtual void WhenEnabled() {}
  virtual void WhenStarted() {}
  virtual void EachStep() {}
  virtual void EachFrame() {}
  virtual void EachLateFrame() {}
  /// Called when the node's world pose or layer has changed, inside the call that changed it.
  virtual void WhenMoved() {}
  virtual void WhenDisabled() {}
  virtual void WhenDestroyed() {}
  /// Called before the game ends, while all objects still exist.
  virtual void WhenQuitting() {}

private:
  friend class Node;
  friend class World;
  friend struct ComponentKind;
  friend void DestroyNow(Component&);
  enum class Life : uint8_t { Asleep, Waking, Awake, Ended };

  void Wake();
  void SwitchOn();
  void SwitchOff();
  void NotifyMoved();
  void End();

  Node* m_node = nullptr;
  uint32_t m_joined = 0;  // number of its current World::Entry; entries with another number are out of date
  ComponentKind m_kind;
  Life m_life = Life::Asleep;
  bool m_enabled = true;
  bool m_on = false;  // true from WhenEnabled until WhenDisabled
  bool m_started = false;
  bool m_hasRoutines = false;
};

/// Detects overridden callbacks: the type of `&T::EachStep` names Component only if T doesn't override it. This works
/// for private overrides, too.
template <class T> constexpr ComponentKind ComponentKind::Of() {
  using NotOverridden = void (Component::*)();
  ComponentKind kind;
  if constexpr (!requires { requires std::same_as<decltype(&T::WhenStarted), NotOverridden>; })
    kind.m_callbacks |= Starts;
  if constexpr (!requires { requires std::same_as<decltype(&T::EachStep), NotOverridden>; }) kind.m_callbacks |= Steps;
  if constexpr (!requires { requires std::same_as<decltype(&T::EachFrame), NotOverridden>; })
    kind.m_callbacks |= Frames;
  if constexpr (!requires { requires std::same_as<decltype(&T::EachLateFrame), NotOverridden>; })
    kind.m_callbacks |= LateFrames;
  if constexpr (!requires { requires std::same_as<decltype(&T::WhenMoved), NotOverridden>; }) kind.m_callbacks |= Moves;
  if constexpr (requires { T::Order; }) kind.m_order = T::Order;
  return kind;
}

}  // namespace Engine
