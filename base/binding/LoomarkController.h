#pragma once
#include "engine/event/Event.h"
#include "engine/object/Component.h"
#include "engine/world/World.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Base of the compiled table, through which binders read values. The table has one row for each distinct binding
/// (BindingRows), and implements the interfaces of TypedReturns.h.
class ICompiledBinder : public Object {};

/// Drives the data binding: updates data managers and model views in each frame, after the game's own components. The
/// events are static, so listeners may subscribe before the controller exists. The data managers are destroyed together
/// with the controller.
class LoomarkController final : public Component {
public:
  static constexpr int Order = 100;
  static inline Event<> onPreUpdate, onUpdate, onPostUpdate;
  static inline Event<> onPreLateUpdate, onLateUpdate, onPostLateUpdate;

  /// Returns the compiled table: the first class in the configured modules that derives from ICompiledBinder. Throws if
  /// there is none, or no controller.
  static ICompiledBinder& compiledBinder();
  /// Returns the table as one of its interfaces: `CompiledBinderAs<IBoolReturn>()`. Throws if the table doesn't
  /// implement it.
  template <class I> static I& CompiledBinderAs() {
    static Ref<I> table;
    if (!table) table = &dynamic_cast<I&>(compiledBinder());
    return *table;
  }
  /// Replaces the compiled table until the controller is destroyed.
  static void UseCompiledBinder(std::unique_ptr<ICompiledBinder> table);

  /// The current world, for data managers, which have no node. Null if there is no controller.
  static World* CurrentWorld() { return s_instance ? &s_instance->GetWorld() : nullptr; }
  /// Returns an object that the current world provides, or null.
  template <class T> static T* Module() { return s_instance ? s_instance->GetWorld().Get<T>() : nullptr; }

protected:
  void WhenWoken() override;
  void EachFrame() override;
  void EachLateFrame() override;
  void WhenDestroyed() override;

private:
  static inline Ref<LoomarkController> s_instance;
  std::unique_ptr<ICompiledBinder> m_compiledBinder;
};

struct Initalisation {
  /// Creates the controller unless there is one already.
  static void CreateLoomarkController(World& world);
};

/// Listens to one of the controller's events until End is called or this object is destroyed.
class ControllerSubscription {
public:
  ControllerSubscription() = default;
  ControllerSubscription(const ControllerSubscription&) = delete;
  ~ControllerSubscription() { End(); }

  /// Starts listening to an event, in place of the previous one.
  void Begin(Event<>& event, const Callback<void()>& listener);
  void End();
  explicit operator bool() const { return m_event; }

private:
  Event<>* m_event = nullptr;
  Callback<void()> m_listener;
};

}  // namespace Velk::Corvale::Loomark
