#pragma once
#include "engine/event/Call.h"
#include "engine/object/Object.h"

namespace Engine {

class Node;
class Routine;
class Running;
class World;

/// Which callbacks a type overrides, as only those are called, and when it is called within a pass: lower orders first.
struct ComponentKind {
  enum Callback : uint8_t { Starts = 1, Steps = 2, Frames = 4, LateFrames = 8, Moves = 16 };
  uint8_t m_callbacks = 0;
  int m_order = 0;

  template <class T> static constexpr ComponentKind Of();
};

/// Something that a node does or is. Derive from it, override the callbacks you need, and add it with `Node::Add` or
/// from a content file.
///
/// In a component's life each of these comes once: `WhenWoken` (inside the call that makes it, or at the first
/// activation of its node), `WhenStarted` (before the first step or frame in which it is on), `WhenDestroyed`. In
/// between it is switched on and off any number of times. An error in a callback is logged and harms nobody else; one
/// whose waking failed stays disabled. The constructor knows neither node nor world: what needs them goes into
/// `WhenWoken`.
///
/// A type may say when it is called within a pass: `static constexpr int Order = 100;`. Within one order, those that
/// were enabled earlier come first.
class Component : public Object {
public:
  Node& GetNode() const { return *m_node; }
  World& GetWorld() const;

  /// The component's own switch; IsActive also asks its node and all above it.
  bool IsEnabled() const { return m_enabled; }
  bool IsActive() const;
  /// Runs WhenEnabled or WhenDisabled inside the call. Who is switched off during a pass gets no further call in it;
  /// who is switched on joins the next one.
  void SetEnabled(bool enabled);

  /// Runs a routine up to its first wait. It ends when this component is disabled or destroyed; a disabled one runs
  /// none.
  Running Run(Routine routine);
  Running After(double seconds, Call<void()> call);
  Running Every(double seconds, Call<void()> call);

protected:
  virtual void WhenWoken() {}
  virtual void WhenEnabled() {}
  virtual void WhenStarted() {}
  virtual void EachStep() {}
  virtual void EachFrame() {}
  virtual void EachLateFrame() {}
  /// Its node has another place in the world, or another layer. Runs inside the call that changed it.
  virtual void WhenMoved() {}
  virtual void WhenDisabled() {}
  virtual void WhenDestroyed() {}
  /// The game is about to end; everything still stands.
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
  uint32_t m_joined = 0;  // entries in the world's passes that carry another number are out of date
  ComponentKind m_kind;
  Life m_life = Life::Asleep;
  bool m_enabled = true;
  bool m_on = false;  // WhenEnabled has run, and WhenDisabled hasn't
  bool m_started = false;
  bool m_hasRoutines = false;
};

/// A callback is overridden unless its name still means Component's own. An override that is private counts, too.
template <class T> constexpr ComponentKind ComponentKind::Of() {
  using Own = void (Component::*)();
  ComponentKind kind;
  if constexpr (!requires { requires std::same_as<decltype(&T::WhenStarted), Own>; }) kind.m_callbacks |= Starts;
  if constexpr (!requires { requires std::same_as<decltype(&T::EachStep), Own>; }) kind.m_callbacks |= Steps;
  if constexpr (!requires { requires std::same_as<decltype(&T::EachFrame), Own>; }) kind.m_callbacks |= Frames;
  if constexpr (!requires { requires std::same_as<decltype(&T::EachLateFrame), Own>; }) kind.m_callbacks |= LateFrames;
  if constexpr (!requires { requires std::same_as<decltype(&T::WhenMoved), Own>; }) kind.m_callbacks |= Moves;
  if constexpr (requires { T::Order; }) kind.m_order = T::Order;
  return kind;
}

}  // namespace Engine
